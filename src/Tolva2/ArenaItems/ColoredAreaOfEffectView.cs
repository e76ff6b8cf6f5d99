using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// Marks the area of effect of a power or a building on the ground, as a disc or a sector in the colour of the owner. Deadly
/// areas have triangular teeth on the rim, and areas with a delayed effect fill up as a countdown.
/// </summary>
public sealed class ColoredAreaOfEffectView : Visual
{
    const float GrowSeconds = 0.15f;
    const float ResetSeconds = 0.1f;
    const float Density = 0.25f;

    /// <summary>How much lighter than its rim the area is. Darker ones would make the ground look dirty.</summary>
    const float Lightness = 0.8f;

    /// <summary>Width of the brighter band along the inside of a rim, as a fraction of the radius.</summary>
    const float GlowWidth = 0.22f;
    const float GlowDensity = 0.4f;
    const float FillingDensity = 0.75f;
    const float Outline = 0.16f;

    /// <summary>How fast the triangular teeth on the rim of a full disc move around the disc, in teeth per second.</summary>
    const float TeethPerSecond = 0.8f;
    const float ToothDistance = 1.1f;
    const float ToothSize = 0.75f;

    float _radius;
    float _fillingSince;
    float _fillingSeconds = float.Epsilon;

    /// <summary>Angle of the marked sector in degrees, centred on the object's direction. 360 makes a full disc.</summary>
    public float ArcDegrees { get; init; } = 360;

    public float RimWidth { get; init; } = 0.3f;

    /// <summary>Whether the inside of the area is tinted too, not just its rim.</summary>
    public bool HasFill { get; init; } = true;

    /// <summary>Whether the rim has red triangular teeth, as a warning that the area hurts or kills characters.</summary>
    public bool HasDangerRim { get; init; }

    public ColoredAreaOfEffectView() => RenderQueue = ArenaRenderQueues.MarkedArea;

    public override Bounds Bounds =>
        Bounds.Around(Position.XY(), _radius + RimWidth + Outline + ToothSize);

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
        var place = Position.XY();
        if (HasFill)
            DrawFill(list, place, heading);
        var filled = (Clock.Time - _fillingSince) / _fillingSeconds;
        if (filled < 1)
            list.AddDisc(
                place,
                _radius * filled,
                Tint.WithAlpha(FillingDensity),
                heading,
                ArcDegrees
            );
        if (HasDangerRim)
            DrawDangerTeeth(list, place, heading);
        // Only whole discs and deadly areas have a rim: the straight sides of a sector would look like a diagram.
        if (ArcDegrees < 360 && !HasDangerRim)
            return;
        list.AddRing(
            place,
            _radius,
            RimWidth + 2 * Outline,
            Tint.Darker(0.35f),
            heading,
            ArcDegrees
        );
        list.AddRing(place, _radius, RimWidth, Tint.Lighter(0.35f), heading, ArcDegrees);
    }

    void DrawFill(DrawList list, Vector2 centre, Vector2 heading)
    {
        var colour = Tint.Lighter(Lightness);
        list.AddDisc(centre, _radius, colour.WithAlpha(Density), heading, ArcDegrees);
        var width = _radius * GlowWidth;
        if (ArcDegrees >= 360)
            list.AddRing(centre, _radius - width / 2, width, colour.WithAlpha(GlowDensity));
    }

    void DrawDangerTeeth(DrawList list, Vector2 centre, Vector2 heading)
    {
        var count = MathF.Round(_radius * ArcDegrees / Maths.DegreesPerRadian / ToothDistance);
        var isWhole = ArcDegrees >= 360;
        for (var i = 0; i < count; i++)
        {
            var turn = isWhole ? Clock.Time * TeethPerSecond : 0.5f;
            var direction = heading.Rotated(ArcDegrees * ((i + turn) / count - 0.5f));
            var (angle, spot) = (
                MathF.Atan2(direction.Y, direction.X) - MathF.PI / 2,
                centre + direction * _radius
            );
            list.AddPicture(
                DangerTooth,
                new(ToothSize),
                Matrix4x4.CreateTranslation(0, ToothSize / 2, 0)
                    * Matrix4x4.CreateRotationZ(angle)
                    * Matrix4x4.CreateTranslation(spot.WithZ(0)),
                Colour.White
            );
        }
    }

    void AnimateRadiusTo(float radius, float seconds, Ease ease)
    {
        Tweens.Kill(this);
        Tweens
            .FromTo(_radius, radius, seconds, value => _radius = value)
            .Ease(ease)
            .WithTarget(this);
    }

    static Picture DangerTooth => Picture.GetOrMake("Tooth", 36, 36, drawing =>
        {
            var tooth = Shape.Parse("M 5 36 L 18 4 L 31 36 Z");
            drawing.Stroke(tooth, Palette.Danger.Darker(0.5f), 5);
            drawing.Fill(tooth, Palette.Danger.Lighter(0.2f), Palette.Danger);
        });
}
