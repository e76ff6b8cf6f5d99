namespace Tolva2.Ui;

/// <summary>Rays of light behind a moment of joy, from side to side of the window.</summary>
public sealed class LightRaysBackground : FullWidthElement
{
    const int RayCount = 12;

    static readonly Colour RayColour = Colour.White.WithAlpha(0.075f);

    static readonly int[] Triangles =
    [
        .. Enumerable.Range(0, RayCount).SelectMany(i => (int[])[0, i * 2 + 1, i * 2 + 2]),
    ];

    /// <summary>The rays come from there, in shares of the canvas.</summary>
    public static readonly Vector2 Origin = new(0.5f, 0.6f);

    /// <summary>In the middle of the light.</summary>
    public Colour CentreColour { get; set; } = "#4E7BE6";

    public Colour BottomColour { get; set; } = "#2A3D8C";

    /// <summary>The rays come out from behind it; without any, from the upper middle.</summary>
    public Element? RaySourceElement { get; set; }

    /// <summary>The rays turn about their source; 0 keeps them still.</summary>
    public float DegreesPerSecond { get; set; }

    Colour TopColour => BottomColour.Mix(CentreColour, 0.55f);

    /// <summary>Measured from the own middle.</summary>
    Vector2 Source =>
        RaySourceElement is { } thing ? CanvasToLocal(thing.CanvasCentre) : new(0, Height * 0.1f);

    /// <summary>As high as the canvas, whatever it stands in.</summary>
    protected override void OnExtraWidthChanged(float extraPerSide) =>
        SetSize(Camera.CanvasSize + new Vector2(2 * extraPerSide, 0));

    protected override void Draw(Painter painter)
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
        DrawRays(painter);
    }

    void DrawRays(Painter painter)
    {
        Span<Vector2> corners = stackalloc Vector2[RayCount * 2 + 1];
        // In shares from the upper left corner.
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
