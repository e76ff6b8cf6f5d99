using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>A small text that pops up, flies up and shrinks away.</summary>
public sealed class GameplayFlyingTextView : Element
{
    const float Rise = 200;
    const float HighRise = 350;

    /// <summary>How far a text flies that follows the player's character. It stays near, so that it clearly belongs to the player.</summary>
    const float RiseNearPlayer = 40;
    const float RiseSeconds = 1.5f;
    const float PopSeconds = 0.3f;
    const float ShrinkSeconds = 0.18f;
    const float MakeRoomSeconds = 0.15f;
    const float Seconds = 1.5f;
    const float TimeSeconds = 1.8f;
    const float ReadingSeconds = 0.5f;
    const float SubtleScale = 0.75f;
    const float TimeScale = 1.3f;

    /// <summary>Scale from which a text shrinks back to its normal size after another gain was added to it.</summary>
    const float BounceScale = 1.4f;

    /// <summary>
    /// How much of its way a text can have flown when another gain is added, from 0 to 1. Later, it would reach the progress bar.
    /// </summary>
    const float MaxFlownFractionToAddGain = 0.75f;

    /// <summary>How much larger the letters are for each percent of the arena that the player has lost.</summary>
    const float GrowthPerLostPercent = 0.08f;
    const float MaxGrowthForLoss = 0.7f;

    /// <summary>How much larger the letters are for won land, multiplied by the square root of its percentage.</summary>
    const float GrowthForGain = 0.5f;
    const float MaxGrowthForGain = 1.4f;

    /// <summary>Tint of the lower ends of the letters in a text about won land.</summary>
    static readonly Colour GainBottomTint = "#FFE27A";

    /// <summary>How much farther a text flies if it starts near the top of the screen.</summary>
    const float RepositionedRise = 100;

    /// <summary>How long a text is visible if it starts near the top. It leaves early to make room for headlines.</summary>
    const float RepositionedSeconds = 0.7f;

    static readonly TextStyle Style = new()
    {
        Size = 64,
        OutlineColour = Palette.Ink,
        OutlineWidth = 16,
        OutlineExtrusion = 5,
        Wraps = false,
    };

    readonly Label _text;
    FlyingTextData? _data;
    bool _startsAtTop;
    float _startTime;

    /// <summary>Height of the text at its full size, in canvas units.</summary>
    float _height;

    public GameplayFlyingTextView(UiKit kit)
        : base("Flying Text")
    {
        _text = kit.Text("", Style);
        Add(_text);
        Stop();
    }

    public bool IsRunning => _text.Object.IsActive;

    /// <summary>Whether the text starts right above or below the player's character, and moves with it.</summary>
    public bool FollowsPlayer { get; set; }

    /// <summary>Whether the text flies up from the default position, and not from an element.</summary>
    bool IsAtDefaultPosition => IsRunning && _data is { Origin: null };

    /// <summary>Content of the text while it has been visible too briefly to be read, otherwise null.</summary>
    public FlyingTextData? UnreadData =>
        IsRunning && Clock.Time - _startTime < ReadingSeconds ? _data : null;

    /// <summary>
    /// Shows the text and lets it fly up from a position on the canvas. If that is near the top, it flies farther.
    /// </summary>
    public void StartFlying(FlyingTextData data, Vector2 startPosition, bool startsAtTop)
    {
        _startsAtTop = startsAtTop;
        _text.AnchoredPosition = Vector2.Zero;
        Fly(data, startScale: 0);
        // Large letters begin higher, so that they do not cover the character below them.
        var extraHeight = (_text.Style.Size - Style.Size) / 2;
        Position = UserInterface.CanvasToWorld(startPosition + new Vector2(0, extraHeight));
    }

    /// <summary>
    /// Adds newly won land to the number if this text still shows an earlier gain. Returns false if it shows anything else, or has
    /// flown too high already.
    /// </summary>
    public bool TryAddLandGain(FlyingTextData gain)
    {
        if (
            !IsAtDefaultPosition
            || !IsLandGain(_data!)
            || !IsLandGain(gain)
            || _text.AnchoredPosition.Y
                > (FollowsPlayer ? RiseNearPlayer : Rise) * MaxFlownFractionToAddGain
        )
            return false;
        Fly(gain with { Value = MathF.Round(_data!.Value + gain.Value, 1) }, BounceScale);
        return true;
    }

    /// <summary>Shows the text, and lets it fly up from its current height.</summary>
    void Fly(FlyingTextData data, float startScale)
    {
        var isTime = data.Type == GameplayFlyingTextType.Time;
        var scale =
            data.IsSubtle ? SubtleScale
            : isTime ? TimeScale
            : 1;
        var rise =
            FollowsPlayer ? RiseNearPlayer
            : isTime ? HighRise
            : Rise;
        var seconds = isTime ? TimeSeconds : Seconds;
        if (_startsAtTop)
            (rise, seconds) = (rise + RepositionedRise, RepositionedSeconds);

        (_data, _startTime) = (data, Clock.Time);
        Tweens.Kill(this);
        (_text.Text, _text.Style) = (data.Text, GetStyle(data));
        _height = _text.Style.Size * scale;
        _text.Object.LocalScale = new(startScale);
        _text.Object.IsActive = true;
        var startY = _text.AnchoredPosition.Y;
        Tweens
            .Sequence()
            .Append(
                Tweens
                    .FromTo(startY, startY + rise, RiseSeconds, y =>
                        _text.AnchoredPosition = new(0, y)
                    )
                    .Ease(Ease.Linear)
            )
            .Join(_text.ScaleTo(scale, PopSeconds, Ease.OutBack))
            .Insert(seconds - ShrinkSeconds, _text.ScaleTo(0, ShrinkSeconds, Ease.InBack))
            .WithTarget(this)
            .OnComplete(Stop);
    }

    /// <summary>Returns how far this older text must move up, so that the new text below does not cover it.</summary>
    public float MeasureOverlap(GameplayFlyingTextView newText)
    {
        if (!IsAtDefaultPosition || !newText.IsAtDefaultPosition || newText == this)
            return 0;
        var offset = newText._text.CanvasCentre.Y - _text.CanvasCentre.Y;
        var minDistance = (newText._height + _height) / 2;
        return offset < minDistance ? offset + minDistance : 0;
    }

    /// <summary>Moves the text up quickly, in addition to its normal flight.</summary>
    public void MoveUp(float distance)
    {
        if (IsAtDefaultPosition)
            Tweens
                .To(
                    () => AnchoredPosition,
                    place => AnchoredPosition = place,
                    AnchoredPosition + new Vector2(0, distance),
                    MakeRoomSeconds
                )
                .WithTarget(this);
    }

    public void Stop()
    {
        Tweens.Kill(this);
        _text.Object.IsActive = false;
    }

    static bool IsLandGain(FlyingTextData data) =>
        data is { Type: GameplayFlyingTextType.PercentageGain, Value: > 0 };

    /// <summary>Returns the style of the text. A large gain or loss of land has larger letters than a small one.</summary>
    static TextStyle GetStyle(FlyingTextData data)
    {
        var growth =
            IsLandGain(data) ? Math.Min(MathF.Sqrt(data.Value) * GrowthForGain, MaxGrowthForGain)
            : data.Type == GameplayFlyingTextType.PercentageGain
                ? Math.Min(-data.Value * GrowthPerLostPercent, MaxGrowthForLoss)
            : 0;
        return Style with
        {
            Colour = data.Color,
            BottomTint = IsLandGain(data) ? GainBottomTint : Colour.White,
            Size = Style.Size * (1 + growth),
            OutlineWidth = Style.OutlineWidth * (1 + growth),
            OutlineExtrusion = Style.OutlineExtrusion * (1 + growth),
        };
    }
}
