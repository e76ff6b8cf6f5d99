namespace Tolva2.CharacterUi;

static class LevelUpParticles
{
    public static ParticleSettings MakeStars(RandomRange speed, RandomRange size) =>
        new(Star)
        {
            LifetimeSeconds = (0.6f, 1.1f),
            Size = size,
            Speed = speed,
            StartAngleDegrees = (0, 90),
            SpinDegreesPerSecond = (-260, 260),
            Drag = 0.75f,
            SizeOverLife = new((0, 0.4f), (0.2f, 1), (0.6f, 0.9f), (1, 0)),
        };

    /// <summary>Many large stars that fly away from a large hero.</summary>
    public static ParticleEmitter StarBurst =>
        new()
        {
            ParticleSettings = MakeStars(speed: (600, 1900), size: (36, 110)),
            ParticlesPerBurst = 44,
            Shape = EmissionShape.Circle(190),
            PlaysWhenEnabled = false,
            TimeSource = TimeSource.Unscaled,
        };

    static Picture Star => Picture.GetOrMake("Star of growth", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Star(50, 52, 48, 23, 5), "#E89A00");
            drawing.Fill(Shape.Star(50, 50, 40, 19, 5), "#FFE45C");
        });
}
