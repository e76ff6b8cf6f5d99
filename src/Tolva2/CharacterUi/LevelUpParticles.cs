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

    /// <summary>Sparks of light that rise from the ground.</summary>
    public static ParticleSettings Sparks =>
        new(Spark)
        {
            LifetimeSeconds = (0.7f, 1.4f),
            Size = (16, 40),
            Speed = (40, 160),
            Gravity = new(0, 700),
            SizeOverLife = new((0, 0), (0.2f, 1), (1, 0)),
        };

    static Picture Star => Picture.GetOrMake("Star of growth", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Star(50, 52, 48, 23, 5), "#E89A00");
            drawing.Fill(Shape.Star(50, 50, 40, 19, 5), "#FFE45C");
        });

    static Picture Spark =>
        Picture.GetOrMake("Spark of growth", 40, 40, drawing =>
            drawing.Fill(Shape.Star(20, 20, 20, 7, 4), Colour.White)
        );
}
