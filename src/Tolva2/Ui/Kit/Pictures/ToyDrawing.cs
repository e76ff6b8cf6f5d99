namespace Tolva2.Ui;

/// <summary>Draws shapes that look like thick, round toys. Like the characters, they get their light from the upper left.</summary>
static class ToyDrawing
{
    /// <summary>A warm dark colour, because the bluish ink of other pictures would turn gold into green.</summary>
    internal static readonly Colour Shade = "#35082C";

    /// <summary>Where the light on pictures comes from. Y points down.</summary>
    static readonly Vector2 LightDirection = Vector2.Normalize(new(-0.5f, -1));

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

    /// <summary>Draws a star whose points are cut like a gem. The light comes from the upper left.</summary>
    /// <param name="radii">Distance from the centre to the points, and to the corners between them.</param>
    internal static void DrawFacets(
        this DrawingContext drawing,
        Vector2 centre,
        (float Outer, float Inner) radii,
        int pointCount,
        Colour colour,
        Colour shade
    )
    {
        // The same colour below the facets hides the thin gaps between them.
        drawing.Fill(Shape.Star(centre.X, centre.Y, radii.Outer, radii.Inner, pointCount), colour);
        for (var i = 0; i < pointCount * 2; i++)
        {
            var (start, end) = (GetCorner(i), GetCorner(i + 1));
            var light = Vector2.Dot(Vector2.Normalize(start + end), LightDirection);
            drawing.Fill(
                Shape.Polygon(centre, centre + start, centre + end),
                light > 0 ? colour.Lighter(0.6f * light) : colour.Mix(shade, -0.6f * light)
            );
        }

        Vector2 GetCorner(int index)
        {
            var (sin, cos) = MathF.SinCos(index * MathF.PI / pointCount);
            return new Vector2(sin, -cos) * (index % 2 == 0 ? radii.Outer : radii.Inner);
        }
    }

    /// <summary>Draws a shield with a thick rim around a field in another colour.</summary>
    /// <param name="star">Colour of the star on the field, or null for a shield without a star.</param>
    internal static void DrawShield(
        this DrawingContext drawing,
        Colour rim,
        Colour edge,
        Colour field,
        Colour? star
    )
    {
        const float fieldScale = 0.76f;
        var shield = Shape.Parse(
            "M 50 5 C 62 14 76 18 90 18 C 91 54 80 80 50 95 C 20 80 9 54 10 18 C 24 18 38 14 50 5"
        );
        drawing.DrawToy(shield, rim, edge, new(28, 27));
        drawing.FillRounded(
            shield.Transformed(50 - 50 * fieldScale, 49 - 49 * fieldScale, fieldScale),
            field,
            5
        );
        if (star is null)
            return;
        drawing.Stroke(Shape.Star(50, 49, 20, 10, 5), "#B26A00", 5);
        drawing.DrawFacets(new(50, 49), (20, 10), 5, star.Value, "#E07800");
    }

    /// <summary>Draws a coin of 100 x 100 units into another picture.</summary>
    internal static void DrawCoin(this DrawingContext drawing)
    {
        drawing.Fill(Shape.Circle(50, 56, 44), "#C26F00");
        drawing.Fill(Shape.Circle(50, 48, 44), "#FFF08A", "#FFB914");
        // The middle is sunk, so it is dark at the top, below its edge.
        drawing.Fill(Shape.Circle(50, 48, 32), "#EE9800", "#FFD84A");
        drawing.Fill(Shape.Circle(50, 50.5f, 30), "#FFC526");
        var crown = Shape.Parse("M 35 64 L 29 37 L 41 47 L 50 31 L 59 47 L 71 37 L 65 64 Z");
        drawing.Stroke(crown.Transformed(0, 3), "#C97800", 4);
        drawing.Stroke(crown, "#FFF6B8", 4);
        drawing.Fill(crown, "#FFF6B8");
        drawing.Fill(
            Shape.Ellipse(0, 0, 10, 4).Transformed(24, 21, degrees: -45),
            Colour.White.WithAlpha(0.9f)
        );
    }

    /// <summary>Draws a crown into another picture, for example onto the lid of a chest.</summary>
    internal static void DrawCrown(this DrawingContext drawing)
    {
        ReadOnlySpan<Vector2> tips = [new(10, 33), new(50, 17), new(90, 33)];
        var crown = Shape.Parse(
            "M 17 80 L 10 33 L 33 51 L 50 17 L 67 51 L 90 33 L 83 80 Q 50 90 17 80 Z"
        );
        var outline = crown;
        foreach (var tip in tips)
            outline = outline.With(Shape.Circle(tip.X, tip.Y, 8));
        drawing.Stroke(outline, "#8A4B08", 10);
        drawing.Fill(crown, "#FFE768", "#F59A0C");
        drawing.DrawInside(crown, () =>
        {
            // The right half of each spike is in the shade.
            drawing.Fill(
                Shape.Polygon(new(50, 17), new(67, 51), new(60, 90), new(50, 90)),
                "#E88A0A40"
            );
            drawing.Fill(Shape.Polygon(new(90, 33), new(83, 90), new(74, 90)), "#E88A0A70");
            drawing.Stroke(Shape.Parse("M 15 66 Q 50 76 85 66"), "#C56A05", 3.5f);
            drawing.Stroke(Shape.Parse("M 14 69.5 Q 50 79.5 86 69.5"), "#FFF3A8", 3);
        });
        foreach (var tip in tips)
        {
            drawing.Fill(Shape.Circle(tip.X, tip.Y, 8), "#FFE768", "#F08C0A");
            drawing.Fill(Shape.Circle(tip.X - 2.5f, tip.Y - 3, 2.6f), "#FFFBE0");
        }
        var gem = Shape.Circle(50, 60, 8.5f);
        drawing.Fill(gem.Transformed(0, 1.5f), "#8A4B08");
        drawing.Fill(gem, "#FF8FA0", "#E0203F");
        drawing.Fill(Shape.Circle(47, 57, 2.6f), Colour.White);
    }
}
