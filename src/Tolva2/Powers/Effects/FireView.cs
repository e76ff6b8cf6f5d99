using Tolva2.Scenery;

namespace Tolva2.Powers;

/// <summary>Draws a fire on the ground, or a jet of fire if <see cref="Length"/> is set.</summary>
public sealed class FireView : Visual
{
    const float PictureSize = 100;
    const float Size = 2;
    const float FlickersPerSecond = 4;
    const float Flicker = 0.12f;

    const int FlameCount = 14;
    const float JetsPerSecond = 2;
    const float Wobble = 0.2f;

    /// <summary>Where the flames of a jet begin and end, as a fraction of its length: a little in front of its owner.</summary>
    const float JetStart = 0.2f;
    const float JetEnd = 0.9f;

    static float _nextPhase;

    /// <summary>Offset that keeps fires from flickering at the same time.</summary>
    readonly float _phase = _nextPhase += 0.37f;

    public FireView() => RenderQueue = ArenaRenderQueues.GroundObject;

    /// <summary>Length of a jet of fire, in world units. 0 makes a fire on the ground.</summary>
    public float Length { get; init; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), Length + Size);

    protected override void Draw(DrawList list)
    {
        if (Length <= 0)
        {
            var beat = Flicker * MathF.Sin((Clock.Time * FlickersPerSecond + _phase) * MathF.Tau);
            AddFlame(list, Position.XY(), new(1 - beat, 1 + beat), angle: 0);
            return;
        }
        var heading = Object.Up.XY();
        var (across, angle) = (heading.Rotated(90), MathF.Atan2(-heading.X, heading.Y));
        for (var i = 0; i < FlameCount; i++)
        {
            var age = (Clock.Time * JetsPerSecond + i / (float)FlameCount) % 1;
            var way = float.Lerp(JetStart, JetEnd, age);
            var aside = across * MathF.Sin(i * 2.4f) * Wobble * Length * way;
            AddFlame(
                list,
                Position.XY() + heading * Length * way + aside,
                new((0.45f + way) * Math.Min(1, (1 - age) * 7)),
                angle
            );
        }
    }

    static void AddFlame(DrawList list, Vector2 position, Vector2 scale, float angle) =>
        list.AddPicture(
            Fire,
            new(Size),
            Matrix4x4.CreateScale(scale.X, scale.Y, 1)
                * Matrix4x4.CreateRotationZ(angle)
                * Matrix4x4.CreateTranslation(position.WithZ(0)),
            Colour.White
        );

    static Picture Fire => Picture.GetOrMake("Fire", PictureSize, PictureSize, drawing =>
        {
            var flame = Shape.Parse(
                "M 52 6 C 60 28 88 40 84 68 C 81 87 66 95 50 95 C 32 95 17 85 16 66 C 15 51 25 45 29 32 C 36 36 39 41 40 47 C 50 38 54 22 52 6"
            );
            drawing.Stroke(flame, "#8E1F12", 7);
            drawing.Fill(flame, "#FF7A1F", "#F0432E");
            drawing.Fill(
                Shape.Parse(
                    "M 51 46 C 56 59 71 62 70 77 C 69 88 60 92 50 92 C 40 92 31 87 30 76 C 30 65 44 61 51 46"
                ),
                "#FFE27A",
                "#FFC928"
            );
        });
}
