using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Power-ups as small pictures.</summary>
public static class PowerUpIcons
{
    const float Size = 100;

    public static Picture Flame => Draw("Power Flame", drawing =>
        {
            var flame = Shape.Parse(
                "M 52 4 C 58 24 84 36 84 62 C 84 82 69 95 50 95 C 31 95 16 82 16 62 C 16 48 26 40 30 27 C 36 32 39 37 40 43 C 48 33 52 20 52 4"
            );
            drawing.Fill(flame, "#FF8A1F", "#F0432E");
            drawing.Fill(
                Shape.Parse(
                    "M 51 48 C 54 58 67 63 67 76 C 67 86 60 91 50 91 C 40 91 33 86 33 76 C 33 66 46 62 51 48"
                ),
                Palette.Gold
            );
        });

    public static Picture Shield => Draw("Power Shield", drawing =>
        {
            var shield = Shape.Parse(
                "M 50 5 C 62 14 76 18 90 18 C 91 54 80 80 50 95 C 20 80 9 54 10 18 C 24 18 38 14 50 5"
            );
            drawing.Fill(shield, Palette.You.Lighter(0.25f), Palette.You);
            drawing.Line(shield, Palette.You.Darker(0.4f), 6);
            drawing.Fill(Shape.Star(50, 48, 24, 11, 5), Colour.White);
        });

    public static Picture Eye => Draw("Power Eye", drawing =>
        {
            var eye = Shape.Parse("M 3 50 Q 50 2 97 50 Q 50 98 3 50");
            drawing.Fill(eye, Colour.White);
            drawing.Line(eye, "#6A35B0", 7);
            drawing.Fill(Shape.Circle(50, 50, 21), "#A65BFF");
            drawing.Fill(Shape.Circle(50, 50, 11), Palette.Ink);
            drawing.Fill(Shape.Circle(57, 43, 5), Colour.White);
        });

    public static Picture Land => Draw("Power Land", drawing =>
        {
            drawing.Fill(Shape.Circle(50, 55, 42), Palette.Gain.Darker(0.3f));
            drawing.Fill(Shape.Circle(50, 48, 42), Palette.Gain);
            drawing.Fill(Shape.Box(42, 24, 16, 48, 6), Colour.White);
            drawing.Fill(Shape.Box(26, 40, 48, 16, 6), Colour.White);
        });

    static Picture Draw(string name, Action<Drawing> draw) => Picture.Of(name, Size, Size, draw);
}
