using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Pictures of plants and rocks. Each one stands on the middle of its lower edge.</summary>
static class DecorationPictures
{
    const float Width = 120;
    const float Height = 150;

    /// <summary>How far the tips of leaves reach beyond the picture.</summary>
    const float LeafOverhang = 8;

    static readonly Colour Wood = "#A8693C";
    static readonly Colour Leaf = "#5CD070";
    static readonly Colour Needle = "#38AD7A";
    static readonly Colour Stone = "#A7B2CB";

    /// <summary>Returns the picture with a name that data files use.</summary>
    public static Picture Get(string name) =>
        name switch
        {
            "Bush" => Bush(),
            "Cactus" => Cactus(),
            "Fir" => Fir(),
            "Palm" => Palm(),
            "Rock" => Rock(),
            "Tree" => Tree(),
            _ => throw new InvalidDataException($"There is no picture of a '{name}'"),
        };

    public static Picture Tree() => Draw("Tree", drawing =>
        {
            drawing.Fill(Shape.Box(52, 92, 16, 50, 7), Wood);
            DrawTreetop(drawing, 60, 62, 44);
        });

    public static Picture Bush() => Draw("Bush", drawing =>
        {
            DrawTreetop(drawing, 36, 118, 22);
            DrawTreetop(drawing, 86, 119, 21);
            DrawTreetop(drawing, 61, 111, 29);
        });

    public static Picture Fir() => Draw("Fir", drawing =>
        {
            drawing.Fill(Shape.Box(53, 116, 14, 28, 6), Wood);
            DrawTier(56, 39, 119);
            DrawTier(19, 31, 76);

            void DrawTier(float top, float halfWidth, float bottom)
            {
                var tier = Shape.Polygon(
                    new(60, top),
                    new(60 + halfWidth, bottom),
                    new(60 - halfWidth, bottom)
                );
                foreach (var (y, colour) in ((float, Colour)[])[(5, Needle.Darker()), (0, Needle)])
                {
                    var moved = tier.Transformed(0, y);
                    drawing.Fill(moved.With(moved.Stroked(16)), colour);
                }
            }
        });

    public static Picture Palm() => Draw("Palm", drawing =>
        {
            drawing.Stroke(Shape.Parse("M 47 141 Q 47 92 60 56"), Wood, 15);
            var leaves = Shape.Parse(
                "M 60 56 Q 29 26 7 70 M 60 56 Q 92 26 114 70 M 60 56 Q 36 59 27 96 M 60 56 Q 84 59 94 96 M 60 56 Q 47 19 18 26 M 60 56 Q 73 19 103 26"
            );
            drawing.Stroke(leaves.Transformed(0, 8), Leaf.Darker(), 18);
            drawing.Stroke(leaves, Leaf, 18);
        });

    public static Picture Cactus() => Draw("Cactus", drawing =>
        {
            var stems = Shape.Parse("M 60 135 V 49 M 60 110 H 96 V 80 M 60 95 H 26 V 64");
            drawing.Stroke(stems, Needle.Darker(), 28);
            drawing.Stroke(stems.Transformed(-4, -2), Needle, 17);
            drawing.Fill(Shape.Star(60, 28, 13, 7, 5), "#FF7FA8");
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

    static void DrawTreetop(DrawingContext drawing, float x, float y, float radius)
    {
        drawing.Fill(Shape.Circle(x, y + 0.1f * radius, radius), Leaf.Darker());
        drawing.Fill(Shape.Circle(x, y, radius), Leaf);
        drawing.Fill(
            Shape.Circle(x - 0.15f * radius, y - 0.18f * radius, 0.68f * radius),
            Leaf.Lighter(0.15f)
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
