namespace Tolva2.Ui;

/// <summary>
/// Pictures that drift over a <see cref="SkyBackground"/> without end, so that the great moments of the game differ.
/// </summary>
public sealed record DriftingPictures(params IReadOnlyList<Picture> Pictures)
{
    // Steps between the places and depths of two pictures. They spread any number of pictures evenly.
    const float StepX = 0.618034f;
    const float StepDepth = 0.754878f;

    /// <summary>Width of a picture at the narrowest moment of a turn, as a fraction of its usual width.</summary>
    const float NarrowestTurn = 0.3f;

    const float SwayWidth = 30;

    /// <summary>Number of pictures over the width of the canvas. A wider window gets more in proportion.</summary>
    public int Count { get; init; } = 24;

    /// <summary>Width of the most distant and of the nearest pictures, in canvas units.</summary>
    public (float Far, float Near) Size { get; init; }

    /// <summary>How fast the nearest pictures rise, in canvas units per second. They fall if this is negative.</summary>
    public float RiseSpeed { get; init; }

    public Colour Tint { get; init; } = Colour.White;

    /// <summary>How often the pictures turn about their vertical axis or, if they twinkle, fade out, per second.</summary>
    public float TurnsPerSecond { get; init; }

    public bool Twinkles { get; init; }

    /// <summary>Small golden lights that twinkle.</summary>
    public static DriftingPictures GoldDust =>
        new(DustPicture)
        {
            Count = 70,
            Size = (10, 44),
            RiseSpeed = 90,
            Tint = Palette.Gold,
            TurnsPerSecond = 0.3f,
            Twinkles = true,
        };

    static Picture DustPicture =>
        Picture.GetOrMake("Gold dust", 40, 40, drawing =>
            drawing.FillRadialGradient(
                Shape.Circle(20, 20, 20),
                Colour.White,
                Colour.White.WithAlpha(0)
            )
        );

    /// <summary>Golden things, such as coins, that fall like confetti.</summary>
    public static DriftingPictures MakeConfetti(params IReadOnlyList<Picture> pictures) =>
        new(pictures)
        {
            Count = 13,
            Size = (60, 150),
            RiseSpeed = -190,
            TurnsPerSecond = 0.35f,
        };

    internal void Draw(Painter painter, Rect area)
    {
        var count = (int)(Count * area.Width / Camera.CanvasSize.X);
        for (var i = 0; i < count; i++)
        {
            var depth = Wrap(i * StepDepth);
            var picture = Pictures[i % Pictures.Count];
            var width = Maths.Lerp(Size.Far, Size.Near, depth);
            var height = width * picture.Size.Y / picture.Size.X;
            var middle = new Vector2(area.X, area.Y) + GetOffset(i, depth, area.Size);
            var turn = MathF.Abs(
                MathF.Cos((Clock.UnscaledTime * TurnsPerSecond + depth) * MathF.PI)
            );
            if (!Twinkles)
                width *= Maths.Lerp(NarrowestTurn, 1, turn);
            painter.Add(
                picture,
                Rect.Around(middle, new(width, height)),
                Twinkles ? Tint.WithAlpha(Tint.A * turn) : Tint
            );
        }
    }

    /// <summary>Returns where a picture is now, measured from the lower left corner of the area.</summary>
    Vector2 GetOffset(int index, float depth, Vector2 areaSize)
    {
        // Pictures leave the area completely before they come back at its other side.
        var range = areaSize.Y + 2 * Size.Near;
        var start = Wrap(MathF.Sin(index * 12.9898f) * 43758.547f);
        var rise = Clock.UnscaledTime * RiseSpeed * Maths.Lerp(0.4f, 1, depth) / range;
        return new(
            Wrap(index * StepX) * areaSize.X + MathF.Sin(Clock.UnscaledTime + index) * SwayWidth,
            Wrap(start + rise) * range - Size.Near
        );
    }

    static float Wrap(float value) => value - MathF.Floor(value);
}
