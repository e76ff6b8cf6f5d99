using Tolva2.Scenery;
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
    static readonly Colour Leaf = "#5CD070";
    static readonly Colour Needle = "#38AD7A";
    static readonly Colour Stone = "#A7B2CB";

    public static Picture Tree() => DrawLeafyTree("Tree", Leaf);

    public static Picture AutumnTree() => DrawLeafyTree("Autumn tree", "#FFA050");

    public static Picture Bush() => Draw("Bush", drawing =>
        {
            DrawTree(drawing, TreeDrawings.DrawTreetop, new(36, 140), 0.8f, Leaf);
            DrawTree(drawing, TreeDrawings.DrawTreetop, new(86, 141), 0.75f, Leaf);
            DrawTree(drawing, TreeDrawings.DrawTreetop, new(61, 140), 1.05f, Leaf);
        });

    public static Picture Fir() => Draw("Fir", drawing =>
        {
            drawing.Fill(Shape.Box(53, 116, 14, 28, 6), Wood);
            DrawTree(drawing, TreeDrawings.DrawFir, new(60, 130), 1.85f, Needle);
        });

    public static Picture Palm() => Draw("Palm", drawing =>
        {
            DrawTree(drawing, TreeDrawings.DrawPalmTrunk, new(51, 148), 1.85f, Wood);
            DrawTree(drawing, TreeDrawings.DrawPalmLeaves, new(51, 148), 1.85f, Leaf);
        });

    public static Picture Cactus() => Draw("Cactus", drawing =>
        {
            DrawTree(drawing, TreeDrawings.DrawCactus, new(60, 148), 1.9f, Needle);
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

    static Picture DrawLeafyTree(string name, Colour leaves) => Draw(name, drawing =>
        {
            drawing.Fill(Shape.Box(52, 92, 16, 50, 7), Wood);
            DrawTree(drawing, TreeDrawings.DrawTreetop, new(60, 106), 1.57f, leaves);
        });

    static void DrawTree(
        DrawingContext drawing,
        Action<DrawingContext> draw,
        Vector2 foot,
        float scale,
        Colour colour
    ) => drawing.DrawAt(foot, () => drawing.DrawTinted(colour, () => draw(drawing)), scale);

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
