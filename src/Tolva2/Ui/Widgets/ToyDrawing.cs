namespace Tolva2.Ui;

/// <summary>Draws shapes that look like thick, round toys. Like the characters, they get their light from the upper left.</summary>
static class ToyDrawing
{
    /// <summary>A warm dark colour, because the bluish ink of other pictures would turn gold into green.</summary>
    internal static readonly Colour Shade = "#35082C";

    /// <summary>Number of copies of a shape that lie below each other and together look like its side.</summary>
    const int SideCopies = 8;

    /// <summary>Area that is larger than any shape.</summary>
    static readonly Shape Everything = Shape.Box(-400, -400, 1300, 1100);

    /// <summary>Draws the side of a thick shape. The top must be drawn over it afterwards.</summary>
    /// <param name="thickness">How far the side reaches down.</param>
    internal static void DrawSide(
        this DrawingContext drawing,
        Shape top,
        float thickness,
        Colour colour
    )
    {
        for (var i = SideCopies; i > 0; i--)
            drawing.Fill(top.Transformed(0, thickness * i / SideCopies), colour);
    }

    /// <summary>Fills a shape that looks round: light at its upper and left edges, dark at the others.</summary>
    /// <param name="depth">How far light and shade reach into the shape.</param>
    /// <param name="paint">Paints on the shape, below the light.</param>
    /// <param name="shade">Colour of the dark edges. If null, they are <see cref="Shade"/>.</param>
    internal static void FillRounded(
        this DrawingContext drawing,
        Shape shape,
        Colour colour,
        float depth,
        Action? paint = null,
        Colour? shade = null
    )
    {
        drawing.Fill(shape, colour.Lighter(0.08f), colour.Darker(0.12f));
        var outside = Everything.Without(shape);
        drawing.DrawInside(shape, () =>
        {
            paint?.Invoke();
            drawing.DrawShadow(
                outside.Transformed(depth * 0.3f, 0),
                Colour.White.WithAlpha(0.42f),
                depth * 0.35f,
                depth * 0.6f
            );
            drawing.DrawShadow(
                outside.Transformed(-depth * 0.7f, 0),
                (shade ?? Shade).WithAlpha(0.55f),
                depth * 0.5f,
                -depth
            );
        });
    }

    /// <summary>Draws a round toy with a dark edge, which is thicker below, and a spot of light.</summary>
    /// <param name="light">Middle of the spot of light.</param>
    internal static void DrawToy(
        this DrawingContext drawing,
        Shape shape,
        Colour colour,
        Colour edge,
        Vector2 light,
        Action? paint = null
    )
    {
        drawing.Stroke(shape.Transformed(0, 4), edge, 6);
        drawing.Stroke(shape, edge, 6);
        drawing.FillRounded(shape, colour, 7, paint, shade: edge);
        drawing.FillRadialGradient(
            Shape.Ellipse(0, 0, 11, 5.5f).Transformed(light.X, light.Y, degrees: -28),
            Colour.White.WithAlpha(0.85f),
            Colour.White.WithAlpha(0.1f)
        );
    }
}
