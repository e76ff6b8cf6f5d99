using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// Marks the area of effect of a power or a building on the ground, as a disc or a sector. Areas with a delayed effect fill up as a
/// countdown.
/// </summary>
public sealed class ColoredAreaOfEffectView : Visual
{
    const float GrowSeconds = 0.15f;
    const float ResetSeconds = 0.1f;
    const float Density = 0.3f;

    /// <summary>How much lighter than its rim the area is. Darker ones would make the ground look dirty.</summary>
    const float Lightness = 0.8f;
    const float FillingDensity = 0.75f;

    float _radius;
    float _fillingSince;
    float _fillingSeconds = float.Epsilon;

    public ColoredAreaOfEffectView() => RenderQueue = ArenaRenderQueues.MarkedArea;

    /// <summary>Angle of the marked sector in degrees, centred on the object's direction. 360 makes a full disc.</summary>
    public float ArcDegrees { get; init; } = 360;

    public float RimWidth { get; init; } = 0.3f;

    /// <summary>Whether the inside of the area is tinted too, not just its rim.</summary>
    public bool HasFill { get; init; } = true;

    /// <summary>
    /// How far in front of the object the centre of the area lies, in world units. A line leads from the object to a distant area.
    /// </summary>
    public float ForwardOffset { get; init; }

    public override Bounds Bounds =>
        Bounds.Around(Position.XY(), ForwardOffset + _radius + RimWidth);

    /// <summary>Returns the colour for an area that hurts or kills other characters: red if it is not the player's own.</summary>
    public static Colour GetDangerColour(PlayerBase owner) =>
        owner.IsLocalPlayer ? owner.LandColour : Palette.Danger;

    public void Setup(Colour colour)
    {
        Tint = colour;
        _radius = 0;
    }

    /// <summary>Grows or shrinks the area to the given radius, in world units.</summary>
    public void SetScale(float radius) => AnimateRadiusTo(radius, GrowSeconds, Ease.OutBack);

    /// <summary>Grows the area to the given radius without overshooting, unlike SetScale.</summary>
    public void GrowRadiusTo(float radius, float seconds) =>
        AnimateRadiusTo(radius, seconds, Ease.OutQuad);

    public void ResetScale() => AnimateRadiusTo(0, ResetSeconds, Ease.OutQuad);

    /// <summary>Fills the area from its centre within the given time, as a countdown until the area takes effect.</summary>
    public void AnimateFill(float seconds) =>
        (_fillingSince, _fillingSeconds) = (Clock.Time, seconds);

    protected override void Draw(DrawList list)
    {
        if (_radius <= 0)
            return;
        var heading = Object.Up.XY();
        var place = Position.XY() + heading * ForwardOffset;
        if (HasFill)
        {
            var ground = Tint.Lighter(Lightness).WithAlpha(Density);
            list.AddDisc(place, _radius, ground, heading, ArcDegrees);
        }
        var filled = (Clock.Time - _fillingSince) / _fillingSeconds;
        if (filled < 1)
        {
            var filling = Tint.WithAlpha(FillingDensity);
            list.AddDisc(place, _radius * filled, filling, heading, ArcDegrees);
        }
        var rim = Tint.Lighter(0.35f);
        list.AddRing(place, _radius, RimWidth, rim, heading, ArcDegrees);
        if (ForwardOffset > _radius)
            list.AddLine([Position.XY(), place - heading * _radius], RimWidth, rim);
    }

    void AnimateRadiusTo(float radius, float seconds, Ease ease)
    {
        Tweens.Kill(this);
        Tweens
            .FromTo(_radius, radius, seconds, value => _radius = value)
            .Ease(ease)
            .WithTarget(this);
    }
}
