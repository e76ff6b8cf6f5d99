using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// Draws trees in white and greys, which the caller tints. The middle of their lower edge is at 0, 0, and they are about 60 high.
/// </summary>
static class TreeDrawings
{
    /// <summary>Greys that darken the colour of leaves.</summary>
    public static readonly Colour LeafShade = "#E7E8EC";
    public static readonly Colour DarkLeafShade = "#C4C8D0";

    public static void DrawTreetop(DrawingContext drawing)
    {
        drawing.Fill(Shape.Circle(0, -25, 28), DarkLeafShade);
        drawing.Fill(Shape.Circle(0, -28, 28), LeafShade);
        drawing.Fill(Shape.Circle(-4, -33, 19), Colour.White);
    }

    public static void DrawFir(DrawingContext drawing)
    {
        DrawTier(-40, 22, -5, DarkLeafShade);
        DrawTier(-40, 21, -8, LeafShade);
        DrawTier(-60, 17, -28, DarkLeafShade);
        DrawTier(-60, 16, -31, Colour.White);

        void DrawTier(float top, float halfWidth, float bottom, Colour colour) =>
            FillRounded(
                drawing,
                $"M 0 {top} L {halfWidth} {bottom} L {-halfWidth} {bottom} Z",
                colour
            );
    }

    public static void DrawSnow(DrawingContext drawing)
    {
        FillRounded(drawing, "M 0 -60 L 9 -42 L 3 -45 L -2 -40 L -9 -42 Z", Colour.White);
        drawing.Stroke(Shape.Parse("M -19 -10 L -13 -17 M 19 -10 L 13 -17"), Colour.White, 7);
    }

    public static void DrawCypress(DrawingContext drawing)
    {
        drawing.Fill(
            Shape.Parse("M 0 -74 Q 20 -40 14 -10 Q 0 2 -14 -10 Q -20 -40 0 -74 Z"),
            LeafShade
        );
        drawing.Fill(
            Shape.Parse("M -2 -68 Q 8 -40 3 -16 Q -6 -10 -11 -18 Q -14 -40 -2 -68 Z"),
            Colour.White
        );
    }

    public static void DrawCactus(DrawingContext drawing)
    {
        var stems = Shape.Parse("M 0 -7 V -52 M 0 -20 H 19 V -36 M 0 -28 H -18 V -44");
        drawing.Stroke(stems, LeafShade, 15);
        drawing.Stroke(stems.Transformed(-2, -1), Colour.White, 7);
    }

    public static void DrawPalmTrunk(DrawingContext drawing) =>
        drawing.Stroke(Shape.Parse("M -2 -4 Q -2 -30 5 -50"), Colour.White, 8);

    public static void DrawPalmLeaves(DrawingContext drawing)
    {
        foreach (var (y, colour) in ((float, Colour)[])[(5, DarkLeafShade), (0, Colour.White)])
        foreach (
            var leaf in (string[])
                [
                    "M 5 -50 Q -12 -66 -24 -42",
                    "M 5 -50 Q 22 -66 34 -42",
                    "M 5 -50 Q -8 -48 -13 -28",
                    "M 5 -50 Q 18 -48 23 -28",
                    "M 5 -50 Q -2 -70 -18 -66",
                    "M 5 -50 Q 12 -70 28 -66",
                ]
        )
            drawing.Stroke(Shape.Parse(leaf).Transformed(0, y), colour, 10);
    }

    static void FillRounded(DrawingContext drawing, string path, Colour colour)
    {
        var shape = Shape.Parse(path);
        drawing.Stroke(shape, colour, 9);
        drawing.Fill(shape, colour);
    }
}
