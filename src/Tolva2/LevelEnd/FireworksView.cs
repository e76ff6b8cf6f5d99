namespace Tolva2.LevelEnd;

/// <summary>Fireworks that burst one after another all over the window, again and again.</summary>
sealed class FireworksView : Element
{
    const float SecondsBetweenBursts = 0.5f;

    /// <summary>Number of balls of stars in each burst. They differ in size and colour.</summary>
    const int BallsPerBurst = 2;
    const int StarsPerBall = 90;

    /// <summary>Half the width of the picture of a ball.</summary>
    const float Radius = 250;

    /// <summary>Middle of each burst as a fraction of the window, from its lower left corner, and the colours of its stars.</summary>
    static readonly (Vector2 Place, Gradient Colours)[] Bursts =
    [
        (new(0.25f, 0.2f), new("#FF3D74", "#FFC04A")),
        (new(0.7f, 0.4f), new("#1FD9A8", "#FFE9A8")),
        (new(0.45f, 0.75f), new("#9A62FF", "#FF9AD5")),
        (new(0.85f, 0.2f), new("#FFA51F", "#FFE08A")),
        (new(0.15f, 0.7f), new("#1FD9A8", "#FFE9A8")),
        (new(0.5f, 0.3f), new("#9A62FF", "#FF9AD5")),
        (new(0.85f, 0.7f), new("#FF7A2E", "#FF4F86")),
    ];

    public FireworksView()
        : base("Fireworks")
    {
        FillParent();
        for (var i = 0; i < Bursts.Length; i++)
        {
            var (place, colours) = Bursts[i];
            var burst = Add(new Element("Burst") { Anchors = (place, place) });
            burst.Object.Add(MakeEmitter(colours, delay: i * SecondsBetweenBursts));
        }
    }

    static Picture Ball =>
        Picture.GetOrMake("Firework", 2 * Radius, 2 * Radius, DrawBall, resolutionScale: 0.7f);

    static ParticleEmitter MakeEmitter(Gradient colours, float delay) =>
        new()
        {
            ParticleSettings = new(Ball)
            {
                LifetimeSeconds = (1.5f, 2),
                Size = (500, 1000),
                SizeOverLife = new((0, 0.1f), (0.1f, 0.5f), (0.25f, 0.8f), (0.5f, 0.95f), (1, 1)),
                ColourOverLife = new((0.5f, Colour.White), (1, Colour.Clear)),
                StartAngleDegrees = (0, 360),
                Gravity = new(0, -60),
                MovesWithEmitter = true,
                IsAdditive = true,
            },
            RandomStartColours = colours,
            ParticlesPerBurst = BallsPerBurst,
            Delay = delay,
            Duration = Bursts.Length * SecondsBetweenBursts,
            Loops = true,
            TimeSource = TimeSource.Unscaled,
        };

    /// <summary>Draws stars with trails that fly apart from the middle of a ball, as seen from the side.</summary>
    static void DrawBall(DrawingContext drawing)
    {
        var middle = new Vector2(Radius);
        var trails = new List<Vector2[]>();
        for (var i = 0; i < StarsPerBall; i++)
        {
            // The golden angle spreads the stars evenly.
            var direction = Maths.Direction(i * 137.5f);
            var height = 1 - (2 * i + 1f) / StarsPerBall;
            var star = middle + direction * (Radius - 10) * MathF.Sqrt(1 - height * height);
            var side = new Vector2(-direction.Y, direction.X) * 2.5f;
            trails.Add([Vector2.Lerp(middle, star, 0.6f), star - side, star + side]);
            drawing.FillRadialGradient(Shape.Circle(star.X, star.Y, 9), Colour.White, Colour.Clear);
        }
        drawing.Fill(Shape.Polygons(trails), Colour.White.WithAlpha(0.7f));
        drawing.FillRadialGradient(
            Shape.Circle(Radius, Radius, Radius),
            Colour.White.WithAlpha(0.3f),
            Colour.Clear
        );
    }
}
