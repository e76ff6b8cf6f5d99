using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Pictures of plants and rocks for the shore. Each one stands on the middle of its lower edge.</summary>
static class DecorationPictures
{
    const float Width = 120;
    const float Height = 150;

    /// <summary>How far the tips of leaves reach beyond the picture.</summary>
    const float LeafOverhang = 8;

    static readonly Colour Wood = "#A8693C";
    static readonly Colour Leaf = "#4FBF62";
    static readonly Colour Needle = "#2F9A6B";
    static readonly Colour Stone = "#A7B2CB";

    public static Picture Tree() => Draw("Tree", drawing =>
        {
            drawing.Fill(Shape.Box(52, 92, 16, 50, 7), Wood);
            DrawBall(drawing, 60, 62, 44, Leaf);
        });

    public static Picture Bush() => Draw("Bush", drawing =>
        {
            DrawBall(drawing, 36, 118, 22, Leaf.Darker(0.08f));
            DrawBall(drawing, 86, 120, 20, Leaf.Darker(0.08f));
            DrawBall(drawing, 61, 108, 30, Leaf);
        });

    public static Picture Fir() => Draw("Fir", drawing =>
        {
            drawing.Fill(Shape.Box(53, 116, 14, 28, 6), Wood.Darker(0.1f));
            foreach (
                var (top, half, bottom) in ((float, float, float)[])
                    [(62, 46, 124), (34, 38, 92), (8, 28, 60)]
            )
            {
                var tier = Shape.Polygon(
                    new(60, top),
                    new(60 + half, bottom),
                    new(60 - half, bottom)
                );
                drawing.Stroke(tier, Needle, 10);
                drawing.Fill(tier, Needle.Lighter(0.18f), Needle);
            }
        });

    public static Picture Palm() => Draw("Palm", drawing =>
        {
            drawing.Stroke(Shape.Parse("M 56 144 Q 50 96 66 52"), Wood, 13);
            foreach (
                var leaf in (string[])
                    [
                        "M 66 50 Q 30 26 6 58 Q 34 44 66 50",
                        "M 66 50 Q 40 2 16 14 Q 46 20 66 50",
                        "M 66 50 Q 92 2 112 20 Q 84 22 66 50",
                        "M 66 50 Q 102 30 116 66 Q 94 48 66 50",
                    ]
            )
            {
                drawing.Stroke(Shape.Parse(leaf), Leaf.Darker(0.12f), 9);
                drawing.Fill(Shape.Parse(leaf), Leaf);
            }
            DrawBall(drawing, 62, 58, 8, Wood.Darker(0.15f));
            DrawBall(drawing, 76, 59, 8, Wood.Darker(0.15f));
        });

    public static Picture Cactus() => Draw("Cactus", drawing =>
        {
            foreach (
                var arm in (string[])
                    ["M 60 138 L 60 36", "M 60 104 L 28 104 L 28 70", "M 60 88 L 92 88 L 92 56"]
            )
                drawing.Stroke(Shape.Parse(arm), Needle, 24);
            foreach (
                var arm in (string[])["M 55 130 L 55 40", "M 24 96 L 24 72", "M 88 80 L 88 58"]
            )
                drawing.Stroke(Shape.Parse(arm), Needle.Lighter(0.25f), 5);
            drawing.Fill(Shape.Star(60, 24, 13, 7, 5), "#FF7FA8");
        });

    public static Picture Rock() => Draw("Rock", drawing =>
        {
            drawing.Fill(
                Shape.Parse("M 20 142 L 26 108 L 52 92 L 88 102 L 102 142 Z"),
                Stone.Darker(0.18f)
            );
            drawing.Fill(
                Shape.Parse("M 22 130 L 28 104 L 52 90 L 86 100 L 98 130 L 58 136 Z"),
                Stone
            );
            drawing.Fill(Shape.Parse("M 28 104 L 52 90 L 86 100 L 56 110 Z"), Stone.Lighter(0.35f));
        });

    static void DrawBall(DrawingContext drawing, float x, float y, float radius, Colour colour)
    {
        drawing.Fill(Shape.Circle(x, y + radius * 0.14f, radius), colour.Darker(0.22f));
        drawing.Fill(Shape.Circle(x, y, radius), colour.Lighter(0.12f), colour);
        drawing.Fill(
            Shape.Ellipse(x - radius * 0.35f, y - radius * 0.4f, radius * 0.26f, radius * 0.18f),
            Colour.White.WithAlpha(0.4f)
        );
    }

    static Picture Draw(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake(
            $"Shore {name}",
            Width,
            Height,
            drawing =>
            {
                drawing.FillRadialGradient(
                    Shape.Ellipse(Width / 2 + 4, Height - 10, 42, 10),
                    Palette.Ink.WithAlpha(0.45f),
                    Palette.Ink.WithAlpha(0)
                );
                draw(drawing);
            },
            overhang: LeafOverhang
        );
}
