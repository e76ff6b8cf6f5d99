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
    const float Density = 0.2f;
    const float FillingDensity = 0.3f;
    const float Outline = 0.1f;

    /// <summary>How fast the triangular teeth on the rim of a full disc move around the disc, in teeth per second.</summary>
    const float TeethPerSecond = 0.8f;
    const float ToothDistance = 1.1f;
    const float ToothSize = 0.75f;

    float _radius;
    float _fillingSince;
    float _fillingSeconds = float.Epsilon;

    /// <summary>Angle of the marked sector in degrees, centred on the object's direction. 360 makes a full disc.</summary>
    public float Spread { get; init; } = 360;

    /// <summary>How far in front of the object the centre of the marked area lies, in world units.</summary>
    public float Lead { get; init; }

    public float RimWidth { get; init; } = 0.2f;

    /// <summary>Whether the inside of the area is tinted too, not just its rim.</summary>
    public bool IsFilled { get; init; } = true;

    /// <summary>Whether the rim has red triangular teeth, as a warning that the area hurts or kills characters.</summary>
    public bool IsDeadly { get; init; }

    public ColoredAreaOfEffectView() => Queue = ArenaQueues.Splash;

    public override Bounds Bounds =>
        Bounds.Around(Position.XY(), Lead + _radius + RimWidth + Outline + ToothSize);

    public void Setup(Colour colour)
    {
        Tint = colour;
        _radius = 0;
    }

    /// <summary>Grows or shrinks the area to the given radius, in world units.</summary>
    public void SetScale(float radius) => GrowTo(radius, GrowSeconds, Ease.OutBack);

    /// <summary>Grows the area to the given radius without overshooting, unlike SetScale.</summary>
    public void RiseTo(float radius, float seconds) => GrowTo(radius, seconds, Ease.OutQuad);

    public void ResetScale() => GrowTo(0, ResetSeconds, Ease.OutQuad);

    /// <summary>Fills the area from its centre within the given time, as a countdown until the area takes effect.</summary>
    public void FillWithin(float seconds) =>
        (_fillingSince, _fillingSeconds) = (Clock.Time, seconds);

    protected override void Draw(DrawList list)
    {
        if (_radius <= 0)
            return;
        var heading = Object.Up.XY();
        var place = Position.XY() + heading * Lead;
        if (Lead > _radius)
            list.AddLine(
                [Position.XY(), place - heading * _radius],
                (0, RimWidth),
                (Tint.WithAlpha(0), Tint)
            );
        if (IsFilled)
            list.AddDisc(place, _radius, Tint.WithAlpha(Density), heading, Spread);
        var filled = (Clock.Time - _fillingSince) / _fillingSeconds;
        if (filled < 1)
            list.AddDisc(place, _radius * filled, Tint.WithAlpha(FillingDensity), heading, Spread);
        if (IsDeadly)
            AddTeeth(list, place, heading);
        list.AddRing(
            place,
            _radius,
            RimWidth + 2 * Outline,
            Tint.Darker(0.45f).WithAlpha(0.8f),
            heading,
            Spread
        );
        list.AddRing(place, _radius, RimWidth, Tint.Lighter(0.15f), heading, Spread);
    }

    void AddTeeth(DrawList list, Vector2 place, Vector2 heading)
    {
        var count = MathF.Round(_radius * Spread / Maths.DegreesPerRadian / ToothDistance);
        var isWhole = Spread >= 360;
        for (var i = 0; i < count; i++)
        {
            var turn = isWhole ? Clock.Time * TeethPerSecond : 0.5f;
            var direction = heading.Turned(Spread * ((i + turn) / count - 0.5f));
            var (angle, spot) = (
                MathF.Atan2(direction.Y, direction.X) - MathF.PI / 2,
                place + direction * _radius
            );
            list.AddPicture(
                Tooth,
                new(ToothSize),
                Matrix4x4.CreateTranslation(0, ToothSize / 2, 0)
                    * Matrix4x4.CreateRotationZ(angle)
                    * Matrix4x4.CreateTranslation(spot.WithZ(0)),
                Colour.White
            );
        }
    }

    void GrowTo(float radius, float seconds, Ease ease)
    {
        Tweens.Kill(this);
        Tweens
            .Number(_radius, radius, seconds, value => _radius = value)
            .Ease(ease)
            .WithTarget(this);
    }

    static Picture Tooth => Picture.Of("Tooth", 36, 36, drawing =>
        {
            var tooth = Shape.Parse("M 5 36 L 18 4 L 31 36 Z");
            drawing.Line(tooth, Palette.Danger.Darker(0.5f), 5);
            drawing.Fill(tooth, Palette.Danger.Lighter(0.2f), Palette.Danger);
        });
}
