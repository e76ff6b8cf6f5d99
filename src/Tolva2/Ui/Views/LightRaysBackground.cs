namespace Tolva2.Ui;

/// <summary>Background with rays of light, as wide as the window. Used when the player wins something.</summary>
public sealed class LightRaysBackground(string? name = null) : FullCanvasElement(name)
{
    const int RayCount = 12;

    static readonly Colour RayColour = Colour.White.WithAlpha(0.075f);

    static readonly int[] Triangles =
    [
        .. Enumerable.Range(0, RayCount).SelectMany(i => (int[])[0, i * 2 + 1, i * 2 + 2]),
    ];

    /// <summary>Colours of the background to choose from. The first ones are the usual ones.</summary>
    static readonly (Colour Centre, Colour Bottom)[] Themes =
    [
        ("#4E7BE6", "#2A3D8C"),
        ("#B04CC6", "#4F2079"),
        ("#1E9E98", "#0F4159"),
    ];

    /// <summary>Default source of the rays, from (0, 0) at the lower left of the canvas to (1, 1) at the upper right.</summary>
    public static readonly Vector2 Origin = new(0.5f, 0.6f);

    /// <summary>Colour at half the height of the background. Above and below, it blends into other colours.</summary>
    public Colour CentreColour { get; set; } = Themes[0].Centre;

    public Colour BottomColour { get; set; } = Themes[0].Bottom;

    /// <summary>Element from whose centre the rays come. If it is null, they come from <see cref="Origin"/>.</summary>
    public Element? RaySourceElement { get; set; }

    /// <summary>How fast the rays rotate around their source. 0 keeps them still.</summary>
    public float DegreesPerSecond { get; set; }

    Colour TopColour => BottomColour.Mix(CentreColour, 0.55f);

    /// <summary>Position from which the rays come, measured from the centre of this background.</summary>
    Vector2 Source =>
        RaySourceElement is { } element
            ? CanvasToLocal(element.CanvasCentre)
            : new(0, Height * 0.1f);

    /// <summary>A soft white light that can be put behind whatever the player has won.</summary>
    public static Picture Glow =>
        Picture.GetOrMake("Celebration glow", 400, 400, drawing =>
            drawing.FillRadialGradient(
                Shape.Circle(200, 200, 200),
                Colour.White.WithAlpha(0.8f),
                Colour.White.WithAlpha(0)
            )
        );

    /// <summary>Shows the usual colours, or others if land in the player's colour would be hard to see on them.</summary>
    public void ContrastWith(Colour playerColour) =>
        (CentreColour, BottomColour) = Themes[0].Centre.IsSimilarTo(playerColour)
            ? Themes.MaxBy(theme => theme.Centre.DistanceTo(playerColour))
            : Themes[0];

    protected override void Draw(Painter painter)
    {
        FillBackground(painter);
        DrawRays(painter);
    }

    void FillBackground(Painter painter)
    {
        painter.FillOutsideCanvas(LocalArea, TopColour, BottomColour);
        var upper = LocalArea with { Y = 0, Height = LocalArea.Height / 2 };
        var lower = LocalArea with { Height = LocalArea.Height / 2 };
        painter.Add(
            [
                new Quad(Atlas.WhiteRegion, upper, TopColour, CentreColour),
                new Quad(Atlas.WhiteRegion, lower, CentreColour, BottomColour),
            ],
            Vector2.Zero,
            Colour.White
        );
    }

    void DrawRays(Painter painter)
    {
        Span<Vector2> corners = stackalloc Vector2[RayCount * 2 + 1];
        // The corners are fractions of the background's area, from (0, 0) at the upper left.
        corners[0] = new(0.5f + Source.X / Width, 0.5f - Source.Y / Height);
        var turn = Clock.UnscaledTime * DegreesPerSecond % 360;
        for (var i = 0; i < RayCount * 2; i++)
            corners[i + 1] =
                corners[0]
                + Maths.Direction((i + 0.5f) * 180 / RayCount + turn) * (Width + Height) / Size;
        painter.AddTriangles(
            new Quad(Atlas.WhiteRegion, LocalArea, Colour.White),
            corners,
            Triangles,
            RayColour
        );
    }
}
