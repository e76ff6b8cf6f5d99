using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>A small text that pops up, flies up and fades away.</summary>
public sealed class GameplayFlyingTextView : Element
{
    const float Rise = 200;
    const float HighRise = 350;
    const float RiseSeconds = 1.5f;
    const float PopSeconds = 0.3f;
    const float FadeDelay = 0.2f;
    const float FadeSeconds = 1.3f;
    const float TimeFadeSeconds = 1.6f;
    const float SubtleScale = 0.75f;
    const float TimeScale = 1.3f;

    /// <summary>How much farther a text flies if it starts near the top of the screen.</summary>
    const float RepositionedRise = 100;

    /// <summary>How long a text fades if it starts near the top. It leaves early to make room for headlines.</summary>
    const float RepositionedFadeSeconds = 0.5f;

    static readonly TextStyle Style = new()
    {
        Size = 64,
        OutlineColour = Palette.Ink,
        OutlineWidth = 16,
        OutlineExtrusion = 5,
        Wraps = false,
    };

    readonly Label _text;

    public GameplayFlyingTextView(UiKit kit)
        : base("Flying Text")
    {
        Add(_text = kit.Text("", Style));
        Stop();
    }

    public bool IsRunning => _text.Object.IsActive;

    /// <summary>
    /// Shows the text and lets it fly up from a position on the canvas. If that is near the top, it flies farther.
    /// </summary>
    public void StartFlying(FlyingTextData data, Vector2 startPosition, bool startsAtTop)
    {
        var isTime = data.Type == GameplayFlyingTextType.Time;
        var scale =
            data.IsSubtle ? SubtleScale
            : isTime ? TimeScale
            : 1;
        var rise = isTime ? HighRise : Rise;
        var fadeSeconds = isTime ? TimeFadeSeconds : FadeSeconds;
        if (startsAtTop)
            (rise, fadeSeconds) = (rise + RepositionedRise, RepositionedFadeSeconds);

        Tweens.Kill(this);
        Position = UserInterface.CanvasToWorld(startPosition);
        _text.Text = data.Text;
        _text.Style = GetStyle(data);
        _text.AnchoredPosition = Vector2.Zero;
        _text.Object.LocalScale = Vector3.Zero;
        _text.Alpha = 1;
        _text.Object.IsActive = true;
        Tweens
            .Sequence()
            .Append(
                Tweens
                    .FromTo(0, rise, RiseSeconds, y => _text.AnchoredPosition = new(0, y))
                    .Ease(Ease.OutQuad)
            )
            .Join(_text.ScaleTo(scale, PopSeconds, Ease.OutBack))
            .Insert(FadeDelay, _text.FadeTo(0, fadeSeconds).Ease(Ease.InOutExpo))
            .WithTarget(this)
            .OnComplete(Stop);
    }

    public void Stop()
    {
        Tweens.Kill(this);
        _text.Object.IsActive = false;
    }

    /// <summary>Returns the style of the text. Percentages have dark colours, which stand out from a white outline.</summary>
    static TextStyle GetStyle(FlyingTextData data) =>
        Style with
        {
            Colour = data.Color,
            OutlineColour =
                data.Type == GameplayFlyingTextType.PercentageGain ? Colour.White : Palette.Ink,
        };
}
