using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Pictures beside the names of the settings.</summary>
static class SettingsIcons
{
    static readonly Colour Violet = "#A65BFF";
    static readonly Colour Screen = "#58C4F0";
    static readonly Colour Land = "#22C08A";

    public static Picture Music => Draw("Music", drawing =>
        {
            drawing.Fill(Shape.Ellipse(28, 76, 17, 13), Violet);
            drawing.Fill(Shape.Ellipse(72, 68, 17, 13), Violet);
            drawing.Stroke(Shape.Parse("M 40 76 V 24 L 84 16 V 68"), Violet, 10);
            drawing.Stroke(Shape.Parse("M 40 34 L 84 26"), Violet, 12);
        });

    public static Picture Sounds => Draw("Sounds", drawing =>
        {
            drawing.Fill(
                Shape.Parse("M 10 36 H 28 L 54 14 V 86 L 28 64 H 10 Z"),
                Palette.PlayerBlue
            );
            drawing.Stroke(Shape.Parse("M 66 36 Q 76 50 66 64"), Palette.PlayerBlue, 9);
            drawing.Stroke(Shape.Parse("M 79 23 Q 99 50 79 77"), Palette.PlayerBlue, 9);
        });

    public static Picture Vibration => Draw("Vibration", drawing =>
        {
            drawing.Fill(
                Shape.Parse(
                    "M 28 28 H 72 Q 90 28 94 62 Q 95 82 80 80 Q 72 78 66 66 H 34 Q 28 78 20 80 Q 5 82 6 62 Q 10 28 28 28 Z"
                ),
                Palette.Ink.Lighter(0.25f)
            );
            drawing.Stroke(Shape.Parse("M 31 39 V 57 M 22 48 H 40"), Colour.White, 6);
            drawing.Fill(Shape.Circle(64, 53, 5), Palette.Gold);
            drawing.Fill(Shape.Circle(75, 43, 5), Palette.Danger);
        });

    public static Picture FullScreen => Draw("Full screen", drawing =>
        {
            drawing.Fill(Shape.Parse("M 42 70 H 58 L 62 88 H 38 Z"), Palette.Quiet);
            drawing.Stroke(Shape.Parse("M 32 89 H 68"), Palette.Quiet, 7);
            drawing.Fill(Shape.Box(6, 12, 88, 62, 11), Palette.Ink.Lighter(0.2f));
            drawing.Fill(Shape.Box(14, 20, 72, 46, 5), Screen);
            drawing.Stroke(
                Shape.Parse(
                    "M 25 38 V 29 H 36 M 64 29 H 75 V 38 M 75 48 V 57 H 64 M 36 57 H 25 V 48"
                ),
                Colour.White,
                6
            );
        });

    public static Picture Map => Draw("Map", drawing =>
        {
            drawing.Fill(Shape.Circle(50, 50, 43), Palette.Ink.Lighter(0.2f));
            var water = Shape.Circle(50, 50, 34);
            drawing.Fill(water, Screen);
            drawing.DrawInside(water, () =>
                drawing.Fill(Shape.Parse("M 10 60 Q 30 30 50 48 T 78 40 L 74 90 H 10 Z"), Land)
            );
            drawing.Fill(Shape.Circle(46, 60, 8), Palette.Danger);
        });

    static Picture Draw(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"Setting {name}", 100, 100, draw);
}
