using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// A small text that pops up, flies up and shrinks away. A text about lost land is on a red pill, and stays where it is.
/// </summary>
public sealed class GameplayFlyingTextView : Element
{
    const float Rise = 200;
    const float HighRise = 350;

    /// <summary>How far a text flies that follows the player's character. It stays near, so that it clearly belongs to the player.</summary>
    const float RiseNearPlayer = 100;
    const float RiseSeconds = 1.5f;
    const float PopSeconds = 0.3f;
    const float ShrinkSeconds = 0.18f;
    const float GiveWaySeconds = 0.12f;
    const float Seconds = 1.5f;

    /// <summary>When a text near the player begins to fade. Most of it vanishes after 0.8 seconds, so that the view is free again.</summary>
    const float FadeDelay = 0.2f;
    const float TimeSeconds = 1.8f;
    const float ReadingSeconds = 0.5f;

    /// <summary>How long a text stays at least before another one can replace it.</summary>
    const float MinSecondsBeforeNext = 0.8f;
    const float SubtleScale = 0.75f;
    const float TimeScale = 1.3f;

    /// <summary>Scale from which a text shrinks back to its normal size after another number was added to it.</summary>
    const float BounceScale = 1.4f;

    /// <summary>
    /// How much of its way a text can have flown when another number is added, from 0 to 1. Later, it would reach the progress bar.
    /// </summary>
    const float MaxFlownFractionToAdd = 0.75f;

    const float LossPlateHeight = 72;
    const float LossPlatePadding = 30;

    /// <summary>How much larger the letters are for won land than for other texts.</summary>
    const float GrowthForGain = 0.3f;
    const float GrowthForLargeGain = 0.8f;

    /// <summary>Won land from which the letters are especially large, in percent of the arena.</summary>
    const float MinLargeGain = 10;

    /// <summary>Won land from which the letters are golden, in percent of the arena. Those of smaller gains are white.</summary>
    const float MinGoldenGain = 3;

    /// <summary>Tint of the lower ends of white letters in a text about won land.</summary>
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

    static readonly TextStyle LossStyle = Style with
    {
        OutlineColour = Palette.Danger.Darker(0.55f),
        OutlineWidth = 8,
        OutlineExtrusion = 0,
    };

    /// <summary>Parent of the plate and the text, which moves and grows.</summary>
    readonly Element _body;

    /// <summary>The red pill with a white rim behind a text about lost land.</summary>
    readonly Image _lossPlate;
    readonly Label _text;
    FlyingTextData? _data;
    bool _startsAtTop;
    float _startTime;
    bool _isGivingWay;

    public GameplayFlyingTextView(UiKit kit)
        : base("Flying Text")
    {
        Add(_body = new Element("Body"));
        _body.Add(_lossPlate = new Image("Loss Plate"));
        _lossPlate.Picture = ControlPictures.RimmedPlate(
            Colour.White,
            Palette.Danger,
            LossPlateHeight / 2
        );
        HudFader.AddTo(_lossPlate);
        _body.Add(_text = kit.Text("", Style));
        Stop();
    }

    public bool IsRunning => _body.Object.IsActive;

    /// <summary>Whether the text starts above the player's character, moves with it, and fades soon.</summary>
    public bool FollowsPlayer { get; set; }

    /// <summary>Whether a headline is right above the text, which then stays where it is.</summary>
    public bool IsBelowHeadline { get; set; }

    /// <summary>Whether the text flies up from the default position, and not from an element.</summary>
    bool IsAtDefaultPosition => IsRunning && _data is { Origin: null };

    /// <summary>Content of the text while it has been visible too briefly to be read, otherwise null.</summary>
    public FlyingTextData? UnreadData =>
        IsRunning && Clock.Time - _startTime < ReadingSeconds ? _data : null;

    /// <summary>
    /// Shows the text and lets it fly from a position on the canvas. If that is near the top, it flies farther.
    /// </summary>
    public void StartFlying(FlyingTextData data, Vector2 startPosition, bool startsAtTop)
    {
        _startsAtTop = startsAtTop;
        _body.AnchoredPosition = Vector2.Zero;
        Fly(data, startScale: 0);
        // Large letters begin farther away, so that they do not cover the character.
        var extraDistance = (_text.Style.Size - Style.Size) / 2;
        Position = UserInterface.CanvasToWorld(startPosition + new Vector2(0, extraDistance));
    }

    /// <summary>
    /// Adds the number of another text of the same kind to this one. Returns false if this text shows anything else, or has flown too
    /// far or faded already.
    /// </summary>
    public bool TryAdd(FlyingTextData data)
    {
        if (!CanAdd(data))
            return false;
        Fly(data with { Value = MathF.Round(_data!.Value + data.Value, 1) }, BounceScale);
        return true;
    }

    bool CanAdd(FlyingTextData data) =>
        IsAtDefaultPosition
        && !_isGivingWay
        && _body.Alpha > 0.5f
        && data.Origin is null
        && data.Type == _data!.Type
        && data.Value > 0 == _data.Value > 0
        && data.Taker == _data.Taker
        && MathF.Abs(_body.AnchoredPosition.Y)
            <= (FollowsPlayer ? RiseNearPlayer : Rise) * MaxFlownFractionToAdd;

    /// <summary>Whether the next text must wait, because it would replace this one before the player has read it.</summary>
    public bool MustBeReadBefore(FlyingTextData next) =>
        IsAtDefaultPosition
        && next.Origin is null
        && !CanAdd(next)
        && Clock.Time - _startTime < MinSecondsBeforeNext;

    /// <summary>Shrinks the text away, because the next one appears at the same place.</summary>
    public void GiveWay()
    {
        if (!IsAtDefaultPosition || _isGivingWay)
            return;
        _isGivingWay = true;
        Tweens.Kill(this);
        _body.ScaleTo(0, GiveWaySeconds).WithTarget(this).OnComplete(Stop);
    }

    /// <summary>Shows the text, and lets it fly on from its current height.</summary>
    void Fly(FlyingTextData data, float startScale)
    {
        var isTime = data.Type == GameplayFlyingTextType.Time;
        var scale =
            data.IsSubtle ? SubtleScale
            : isTime ? TimeScale
            : 1;
        var rise =
            data.IsLandLoss || IsBelowHeadline ? 0
            : FollowsPlayer ? RiseNearPlayer
            : isTime ? HighRise
            : Rise;
        var seconds = isTime ? TimeSeconds : Seconds;
        if (_startsAtTop && !data.IsLandLoss)
            (rise, seconds) = (rise + RepositionedRise, RepositionedSeconds);

        (_data, _startTime, _isGivingWay) = (data, Clock.Time, false);
        Tweens.Kill(this);
        (_text.Text, _text.Style) = (data.Text, GetStyle(data));
        _lossPlate.Object.IsActive = data.IsLandLoss;
        _lossPlate.SetSize(new(_text.TextSize.X + 2 * LossPlatePadding, LossPlateHeight));
        _body.Object.LocalScale = new(startScale);
        _body.Object.IsActive = true;
        _body.Alpha = 1;
        var startY = _body.AnchoredPosition.Y;
        Tweens
            .Sequence()
            .Append(
                Tweens
                    .FromTo(startY, startY + rise, RiseSeconds, y =>
                        _body.AnchoredPosition = new(0, y)
                    )
                    .Ease(Ease.Linear)
            )
            .Join(_body.ScaleTo(scale, PopSeconds, Ease.OutBack))
            .Insert(seconds - ShrinkSeconds, _body.ScaleTo(0, ShrinkSeconds, Ease.InBack))
            .WithTarget(this)
            .OnComplete(Stop);
        if (FollowsPlayer)
            Tweens
                .FromTo(1, 0, seconds - FadeDelay, alpha => _body.Alpha = alpha)
                .Ease(Ease.InOutExpo)
                .Delay(FadeDelay)
                .WithTarget(this);
    }

    public void Stop()
    {
        Tweens.Kill(this);
        _body.Object.IsActive = false;
    }

    static bool IsLandGain(FlyingTextData data) =>
        data is { Type: GameplayFlyingTextType.PercentageGain, Value: > 0 };

    /// <summary>Returns the style of the text. A large gain of land has larger letters than a small one.</summary>
    static TextStyle GetStyle(FlyingTextData data)
    {
        if (data.IsLandLoss)
            return LossStyle;
        var growth =
            !IsLandGain(data) ? 0
            : data.Value < MinLargeGain ? GrowthForGain
            : GrowthForLargeGain;
        var style = Style with { Colour = data.Color };
        if (IsLandGain(data))
            style =
                data.Value >= MinGoldenGain
                    ? style.Golden()
                    : style with
                    {
                        BottomTint = GainBottomTint,
                    };
        return style with
        {
            Size = Style.Size * (1 + growth),
            OutlineWidth = Style.OutlineWidth * (1 + growth),
            OutlineExtrusion = Style.OutlineExtrusion * (1 + growth),
        };
    }
}
