using Tolva2.Characters;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Powers;

/// <summary>Animated gauge that shows how powers charge, or how two clicks activate them. The animation repeats.</summary>
public sealed class PowerGaugeDemo : Element
{
    const float LoopSeconds = 2;

    /// <summary>How long the gauge takes to fill. It stays full until the animation starts again.</summary>
    const float FillingSeconds = 1.2f;
    const float PressSeconds = 0.12f;
    const float PressDepth = 0.12f;
    const float RippleSeconds = 0.5f;
    const float RippleGrowth = 0.35f;

    /// <summary>When the gauge shows a click, in seconds after the start of the animation.</summary>
    static readonly float[] ClickTimes = [0.5f, 0.75f];

    readonly ProgressRing _ring;
    readonly Image _badge;

    /// <summary>Tinted disc behind the class badge. The badge's white rim would be invisible on a white card.</summary>
    readonly Image _ground;
    readonly Image[] _ripples = [];
    readonly bool _showsActivation;

    public PowerGaugeDemo(UiKit kit, float size, bool showsActivation)
        : base("Gauge")
    {
        SetSize(new(size));
        _showsActivation = showsActivation;
        if (showsActivation)
            _ripples = Array.ConvertAll(ClickTimes, _ => kit.Icon(ClickRipple, size).On(Middle));
        foreach (var ripple in _ripples)
            Add(ripple);
        _badge = kit.Icon(CharacterClassType.Speed.Badge, size * 0.6f);
        _ground = kit.Icon(ControlPictures.Pill(Colour.White, size), size * 0.82f);
        Add(_ring = kit.ProgressRing(size, Palette.Amber, _ground, _badge).On(Middle));
    }

    public CharacterClassType Class
    {
        set
        {
            (_ring.Colour, _badge.Picture, _ground.Tint) = (
                value.Colour,
                value.Badge,
                value.Colour.Lighter(0.7f)
            );
            foreach (var ripple in _ripples)
                ripple.Tint = value.Colour;
        }
    }

    protected override void OnUpdate()
    {
        var time = Clock.UnscaledTime % LoopSeconds;
        if (!_showsActivation)
        {
            _ring.FillFraction = time / FillingSeconds;
            return;
        }
        _ring.FillFraction =
            time < ClickTimes[^1]
                ? 1
                : 1 - (time - ClickTimes[^1]) / (LoopSeconds - ClickTimes[^1]);
        var depth = 0f;
        for (var i = 0; i < ClickTimes.Length; i++)
        {
            var since = time - ClickTimes[i];
            if (since is > 0 and < PressSeconds)
                depth = PressDepth * MathF.Sin(since / PressSeconds * MathF.PI);
            var share = Math.Clamp(since / RippleSeconds, 0, 1);
            _ripples[i].Alpha = since < 0 ? 0 : 1 - share;
            _ripples[i].Object.LocalScale = new(1 + RippleGrowth * share);
        }
        _ring.Object.LocalScale = new(1 - depth);
    }

    static Picture ClickRipple =>
        Picture.GetOrMake("Click Ripple", 100, 100, drawing =>
            drawing.Stroke(Shape.Circle(50, 50, 47), Colour.White, 5)
        );
}
