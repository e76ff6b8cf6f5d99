using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// Fireworks that burst one after another all around what the player has won. Each is a ball of glowing stars with trails.
/// </summary>
sealed class FireworksView : Element
{
    /// <summary>Width of the window for each of the fireworks that are visible at the same time, in canvas units.</summary>
    const float WidthPerFirework = 560;
    const int MaxFireworks = 6;

    const float RiseSeconds = 0.45f;
    const float RiseHeight = 620;
    const float BurstSeconds = 2.3f;
    const float MinRadius = 250;
    const float MaxRadius = 470;

    /// <summary>How many random places are compared for each of the fireworks.</summary>
    const int PlacesToCompare = 30;

    /// <summary>How much the distance from other fireworks counts when a place is chosen, compared with the room there.</summary>
    const float DistanceWeight = 0.4f;

    /// <summary>Part of the prize, from its middle, behind which no fireworks burst, because nobody would see them.</summary>
    const float HiddenFraction = 0.6f;

    /// <summary>Free space between the stars and the edges of the window.</summary>
    const float EdgeMargin = 50;

    /// <summary>Height of the counters at the upper edge of the window.</summary>
    const float HeaderHeight = 90;

    const int OuterStars = 84;
    const int InnerStars = 34;

    /// <summary>Size of the inner ball of stars, as a fraction of the outer one.</summary>
    const float InnerRadius = 0.52f;
    const int QuadsPerStar = 3;

    /// <summary>How far the stars sink per second squared, as a fraction of the radius.</summary>
    const float Gravity = 0.13f;

    /// <summary>How fast the stars lose their speed. They have flown most of the way after a third of a second.</summary>
    const float Drag = 3.4f;
    const float TrailSeconds = 0.13f;

    /// <summary>Size of the pictures of lights. They are scaled when they are drawn.</summary>
    const float LightSize = 96;

    const float StarSize = 0.085f;
    const float TrailWidth = 0.026f;
    const float FlashSeconds = 0.22f;

    /// <summary>Colours of the outer and the inner stars.</summary>
    static readonly (Colour Outer, Colour Inner)[] Colours =
    [
        ("#FFA51F", "#FFE08A"),
        ("#FF3D74", "#FFC04A"),
        ("#1FD9A8", "#FFE9A8"),
        ("#FF7A2E", "#FF4F86"),
        ("#9A62FF", "#FF9AD5"),
    ];

    /// <summary>Directions of the stars, spread evenly over a ball. The last ones belong to the inner ball.</summary>
    static readonly Vector3[] Directions =
    [
        .. SpreadOverBall(OuterStars),
        .. SpreadOverBall(InnerStars),
    ];

    readonly Element _prize;
    readonly Firework[] _fireworks = new Firework[MaxFireworks];
    readonly Quad[] _quads = new Quad[(OuterStars + InnerStars) * QuadsPerStar + 2];
    int _launchCount;

    /// <param name="prize">Element that shows what the player has won. It covers the fireworks.</param>
    public FireworksView(Element prize)
        : base("Fireworks")
    {
        _prize = prize;
        IsAdditive = IgnoresPointer = true;
        FillParent();
    }

    /// <summary>A soft point of light with a bright middle, as a quad that can be placed anywhere.</summary>
    internal static Quad Spark =>
        MakeQuad(
            Picture.GetOrMake("Firework spark", LightSize, LightSize, static drawing =>
                DrawLight(drawing, (48, 0.13f), (26, 0.3f), (15, 1), (11, 1))
            )
        );

    /// <summary>Light that falls on the surroundings and has no visible edge.</summary>
    internal static Quad Shine =>
        MakeQuad(
            Picture.GetOrMake("Firework shine", LightSize, LightSize, static drawing =>
                DrawLight(drawing, (48, 0.2f), (38, 0.25f), (28, 0.25f), (18, 0.2f))
            )
        );

    /// <summary>The fireworks that can be visible at the same time in a window of this width.</summary>
    internal ReadOnlySpan<Firework> Fireworks =>
        _fireworks.AsSpan(0, Math.Clamp((int)(Width / WidthPerFirework), 2, MaxFireworks));

    /// <summary>Starts from the beginning: the first of the fireworks burst at once.</summary>
    public void Restart()
    {
        _launchCount = 0;
        Array.Clear(_fireworks);
    }

    /// <summary>
    /// Returns the origin of the canvas, relative to an element that fills the window. It moves with the element, so that fireworks
    /// leave the window together with their screen.
    /// </summary>
    internal static Vector2 GetCanvasOrigin(Element sky) =>
        sky.LocalArea.Centre - Camera.CanvasSize / 2;

    protected override void OnUpdate()
    {
        var count = Fireworks.Length;
        for (var i = 0; i < count; i++)
            if (_fireworks[i].Radius == 0 || _fireworks[i].Age > BurstSeconds)
                _fireworks[i] = Launch(i, count);
    }

    protected override void Draw(Painter painter)
    {
        var (spark, shine) = (Spark, Shine);
        var origin = GetCanvasOrigin(this);
        foreach (ref readonly var firework in Fireworks)
        {
            var count =
                firework.Age < 0 ? AddRocket(firework, spark) : AddStars(firework, spark, shine);
            painter.Add(_quads.AsSpan(0, count), origin, Colour.White);
        }
    }

    Firework Launch(int index, int count)
    {
        var isFirst = _launchCount < count;
        var (centre, radius) = ChoosePlace();
        var delay = isFirst ? index * BurstSeconds / count : RiseSeconds;
        return new()
        {
            Centre = centre,
            Radius = radius,
            BurstTime = Clock.UnscaledTime + delay,
            Colours = Colours[_launchCount++ % Colours.Length],
            Turn = Dice.Effects.Between(0, MathF.Tau),
        };
    }

    /// <summary>
    /// Returns the best of some random places: one with much room, far from other fresh fireworks, and not hidden by the prize.
    /// </summary>
    (Vector2 Centre, float Radius) ChoosePlace()
    {
        var window = CanvasArea.Shrunk(EdgeMargin);
        window = window with { Height = window.Height - HeaderHeight };
        var prize = _prize.CanvasArea;
        var (best, bestRadius, bestScore) = (window.Centre, MinRadius, float.MinValue);
        for (var i = 0; i < PlacesToCompare; i++)
        {
            var place =
                new Vector2(window.X, window.Y)
                + window.Size * new Vector2(Dice.Effects.Between(0, 1), Dice.Effects.Between(0, 1));
            var room = Math.Min(GetDistanceFromEdge(place, window), MaxRadius);
            var score = room + DistanceWeight * GetDistanceFromFireworks(place);
            if (((place - prize.Centre) / (prize.Size / 2)).Length() < HiddenFraction)
                score -= MaxRadius;
            if (room < MinRadius)
                score -= 2 * MaxRadius;
            if (score > bestScore)
                (best, bestRadius, bestScore) = (place, Math.Max(room, MinRadius), score);
        }
        return (best, bestRadius);
    }

    static float GetDistanceFromEdge(Vector2 place, Rect window) =>
        Math.Min(
            Math.Min(place.X - window.X, window.Right - place.X),
            Math.Min(place.Y - window.Y, window.Top - place.Y)
        );

    float GetDistanceFromFireworks(Vector2 place)
    {
        var distance = 2 * MaxRadius;
        foreach (ref readonly var firework in Fireworks)
            if (firework.Radius > 0 && firework.Age < BurstSeconds / 2)
                distance = Math.Min(distance, Vector2.Distance(place, firework.Centre));
        return distance;
    }

    /// <summary>Adds the rocket that rises to the place of the burst. Returns the number of quads.</summary>
    int AddRocket(in Firework firework, in Quad spark)
    {
        var left = -firework.Age / RiseSeconds;
        if (left > 1)
            return 0;
        var light = firework.Colours.Inner.WithAlpha(0.9f * Math.Min(1, 4 * (1 - left)));
        var head = firework.Centre - new Vector2(0, RiseHeight * left * left);
        var tail = head - new Vector2(0, RiseHeight * 0.5f * left);
        _quads[0] = MakeDot(spark, head, 30, light);
        _quads[1] = MakeTrail(spark, head, tail, 9, light, light.WithAlpha(0));
        return 2;
    }

    /// <summary>Adds the light of a burst and all of its stars. Returns the number of quads.</summary>
    int AddStars(in Firework firework, in Quad spark, in Quad shine)
    {
        var (age, radius, count) = (firework.Age, firework.Radius, 0);
        var flash = Math.Max(0, 1 - age / FlashSeconds);
        _quads[count++] = MakeDot(
            shine,
            firework.Centre,
            radius,
            firework.Colours.Inner.WithAlpha(0.6f * flash)
        );
        for (var i = 0; i < Directions.Length; i++)
        {
            var isOuter = i < OuterStars;
            var colour = isOuter ? firework.Colours.Outer : firework.Colours.Inner;
            // The stars burn out one after another, and flicker before that.
            var burntOut = age / BurstSeconds - 0.16f * (i * 0.618f % 1);
            var flicker = burntOut < 0.45f ? 1 : 0.6f + 0.4f * MathF.Sin(age * 38 + i * 2.4f);
            // At first, so many stars are at the same place that they would look white.
            var density = 0.12f + 0.88f * Math.Min(1, age * 2.2f);
            var light = Math.Clamp((0.84f - burntOut) * 2.6f, 0, 1) * flicker * density;
            if (light <= 0)
                continue;
            var reach = radius * (isOuter ? 1 : InnerRadius);
            var direction = Turn(Directions[i], firework.Turn);
            var head = GetStarPosition(firework, direction, reach, age);
            var middle = GetStarPosition(firework, direction, reach, age - TrailSeconds);
            var tail = GetStarPosition(firework, direction, reach, age - 3 * TrailSeconds);
            // Stars that fly towards the viewer look larger.
            var size = radius * (1 + 0.35f * direction.Z);
            var bright = colour.Mix(Colour.White, 0.15f).WithAlpha(light);
            var (dim, none) = (colour.WithAlpha(0.55f * light), colour.WithAlpha(0));
            _quads[count++] = MakeTrail(spark, head, middle, TrailWidth * size, bright, dim);
            _quads[count++] = MakeTrail(spark, middle, tail, TrailWidth * size, dim, none);
            _quads[count++] = MakeDot(spark, head, StarSize * size, bright);
        }
        return count;
    }

    static Vector2 GetStarPosition(in Firework firework, Vector3 direction, float reach, float age)
    {
        var seconds = Math.Max(0, age);
        var sunk = Gravity * firework.Radius * seconds * seconds;
        return firework.Centre
            + direction.XY() * (reach * (1 - MathF.Exp(-Drag * seconds)))
            - new Vector2(0, sunk);
    }

    internal static Quad MakeDot(in Quad spark, Vector2 centre, float radius, Colour colour) =>
        MakeDot(spark, centre, new Vector2(radius), colour);

    internal static Quad MakeDot(in Quad spark, Vector2 centre, Vector2 radii, Colour colour) =>
        spark with
        {
            UpperLeft = centre + radii * new Vector2(-1, 1),
            UpperRight = centre + radii,
            LowerRight = centre + radii * new Vector2(1, -1),
            LowerLeft = centre - radii,
            TopColour = colour,
            BottomColour = colour,
        };

    /// <summary>Makes a line that is as soft at its sides as a spark.</summary>
    static Quad MakeTrail(
        in Quad spark,
        Vector2 head,
        Vector2 tail,
        float width,
        Colour headColour,
        Colour tailColour
    )
    {
        var way = (head - tail).NormalizedOrZero();
        var side = new Vector2(-way.Y, way.X) * width;
        var middleV = (spark.MinUv.Y + spark.MaxUv.Y) / 2;
        return spark with
        {
            MinUv = spark.MinUv with { Y = middleV },
            MaxUv = spark.MaxUv with { Y = middleV },
            UpperLeft = head + side,
            UpperRight = head - side,
            LowerRight = tail - side,
            LowerLeft = tail + side,
            TopColour = headColour,
            BottomColour = tailColour,
        };
    }

    static void DrawLight(DrawingContext drawing, params (float Radius, float Alpha)[] layers)
    {
        foreach (var (radius, alpha) in layers)
            drawing.FillRadialGradient(
                Shape.Circle(LightSize / 2, LightSize / 2, radius),
                Colour.White.WithAlpha(alpha),
                Colour.White.WithAlpha(0)
            );
    }

    static Quad MakeQuad(Picture light) =>
        light.MakeQuad(new(0, 0, LightSize, LightSize), Colour.White);

    static Vector3 Turn(Vector3 direction, float radians)
    {
        var (sin, cos) = MathF.SinCos(radians);
        return new(
            direction.X * cos - direction.Y * sin,
            direction.X * sin + direction.Y * cos,
            direction.Z
        );
    }

    static IEnumerable<Vector3> SpreadOverBall(int count)
    {
        const float goldenAngle = 2.39996f;
        for (var i = 0; i < count; i++)
        {
            var z = 1 - (2 * i + 1f) / count;
            var (sin, cos) = MathF.SinCos(i * goldenAngle);
            yield return new(new Vector2(cos, sin) * MathF.Sqrt(1 - z * z), z);
        }
    }

    /// <summary>A rocket and its burst. The centre is a position on the canvas.</summary>
    internal readonly record struct Firework
    {
        public Vector2 Centre { get; init; }
        public float Radius { get; init; }
        public float BurstTime { get; init; }
        public (Colour Outer, Colour Inner) Colours { get; init; }

        /// <summary>Angle in radians by which the stars are turned, so that no two bursts look the same.</summary>
        public float Turn { get; init; }

        /// <summary>Seconds since the burst, or less than 0 before it.</summary>
        public float Age => Clock.UnscaledTime - BurstTime;

        /// <summary>How much light falls on the surroundings, from 0 to 1.</summary>
        public float Brightness =>
            Age < 0 ? 0 : Math.Clamp(Age * 12, 0, 1) * Math.Clamp(1.15f - Age / BurstSeconds, 0, 1);
    }
}
