using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Draws a small thing that lies on the ground, such as a flower.</summary>
/// <param name="degrees">How far the thing is turned.</param>
delegate void SmallThingPainter(
    DrawingContext drawing,
    Vector2 middle,
    float radius,
    float degrees
);

/// <summary>Draws small things that lie on the ground of a seasonal island.</summary>
static class SmallThings
{
    public static void DrawFlower(
        DrawingContext drawing,
        Vector2 middle,
        float radius,
        float degrees
    )
    {
        drawing.DrawPetals(middle, radius, radius * 0.62f, "#FF7AC3", degrees, flatness: 0.75f);
        drawing.Fill(Shape.Circle(middle.X, middle.Y, radius * 0.5f), Colour.White);
    }

    public static void DrawStarfish(
        DrawingContext drawing,
        Vector2 middle,
        float radius,
        float degrees
    )
    {
        var body = Shape.Star(0, 0, radius * 1.45f, radius * 0.65f, 5);
        var place = body.Transformed(middle.X, middle.Y, degrees: degrees);
        Colour colour = "#FF7A5C";
        var shadow = place.Transformed(0, radius * 0.35f);
        drawing.Fill(shadow.With(shadow.Stroked(radius * 0.6f)), "#D59A55");
        drawing.Fill(place.With(place.Stroked(radius * 0.6f)), colour);
        drawing.Fill(Shape.Circle(middle.X, middle.Y, radius * 0.35f), colour.Lighter(0.5f));
    }

    public static void DrawSnowflake(
        DrawingContext drawing,
        Vector2 middle,
        float radius,
        float degrees
    )
    {
        var arm = Shape.Parse("M 0 0 V -10 M -3.5 -9 L 0 -5.5 L 3.5 -9");
        for (var turn = 0; turn < 360; turn += 60)
            drawing.Stroke(
                arm.Transformed(middle.X, middle.Y, radius * 0.165f, degrees + turn),
                "#8FBBF2",
                radius * 0.3f
            );
    }

    public static void DrawLeaf(DrawingContext drawing, Vector2 middle, float radius, float degrees)
    {
        var (scale, turn) = (radius * 0.17f, degrees);
        var leaf = Shape.Parse("M 0 -11 C 9 -4 8 6 0 10 C -8 6 -9 -4 0 -11 Z");
        var vein = Shape.Parse("M 0 -5 V 15");
        drawing.Fill(leaf.Transformed(middle.X, middle.Y, scale, turn), "#E8752B");
        drawing.Stroke(
            vein.Transformed(middle.X, middle.Y, scale, turn),
            "#A84A1C",
            radius * 0.25f
        );
    }
}
