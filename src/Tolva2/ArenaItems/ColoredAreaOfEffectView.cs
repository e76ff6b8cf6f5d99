using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// A disc on the ground, or a part of one, that shows how far something reaches. In the colour one knows its owner; what kills has
/// teeth, and what is about to happen there happens when the disc is full.
/// </summary>
public sealed class ColoredAreaOfEffectView : Visual
{
    const float GrowSeconds = 0.15f;
    const float ResetSeconds = 0.1f;
    const float Density = 0.2f;
    const float FillingDensity = 0.3f;
    const float Outline = 0.1f;

    /// <summary>The teeth of whole discs go round, so many a second.</summary>
    const float TeethPerSecond = 0.8f;
    const float ToothDistance = 1.1f;
    const float ToothSize = 0.75f;

    float _radius;
    float _fillingSince;
    float _fillingSeconds = float.Epsilon;

    /// <summary>In degrees, around where its object looks. A whole disc has 360.</summary>
    public float Spread { get; init; } = 360;

    /// <summary>So far ahead of its object it lies; a line leads there.</summary>
    public float Lead { get; init; }

    public float RimWidth { get; init; } = 0.2f;

    /// <summary>Without that only its rim is seen.</summary>
    public bool IsFilled { get; init; } = true;

    /// <summary>Whoever comes there dies, or is hurt at least.</summary>
    public bool IsDeadly { get; init; }

    public ColoredAreaOfEffectView() => Queue = ArenaQueues.Splash;

    public override Bounds Bounds =>
        Bounds.Around(Position.XY(), Lead + _radius + RimWidth + Outline + ToothSize);

    public void Setup(Colour colour)
    {
        Tint = colour;
        _radius = 0;
    }

    /// <param name="radius">In units of the world.</param>
    public void SetScale(float radius) => GrowTo(radius, GrowSeconds, Ease.OutBack);

    /// <summary>For what begins when it is full: until then it is smaller.</summary>
    public void RiseTo(float radius, float seconds) => GrowTo(radius, seconds, Ease.OutQuad);

    public void ResetScale() => GrowTo(0, ResetSeconds, Ease.OutQuad);

    /// <summary>Counts down to what will happen there.</summary>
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

    /// <summary>Around the rim, and outwards.</summary>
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
