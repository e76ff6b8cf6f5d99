using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>Icons of the objects that the player collects in each season.</summary>
static class CollectibleIcons
{
    const float Size = 100;

    public static Picture GetIcon(string themeId) =>
        themeId switch
        {
            "Winter" => Snowman,
            "Spring" => Flower,
            "Summer" => IceLolly,
            "Autumn" => Acorn,
            _ => Icons.Gift,
        };

    static Picture Snowman => Draw("Snowman", drawing =>
        {
            Colour ink = Palette.Ink;
            Colour shade = "#AFC6EA";
            var body = Shape.Circle(50, 68, 27);
            var head = Shape.Circle(50, 38, 20);
            drawing.Stroke(body.With(head), "#5C7FB8", 7);
            drawing.Fill(body, Colour.White, "#DCE9FB");
            drawing.DrawInside(body, () => drawing.Fill(Shape.Ellipse(50, 98, 34, 16), shade));
            drawing.Fill(head, Colour.White, "#E6F0FD");
            drawing.Stroke(Shape.Parse("M 33 53 Q 50 62 67 53"), "#FF5B6E", 9);
            drawing.Fill(Shape.Box(56, 54, 10, 20, 4), "#E03E54");
            drawing.Fill(Shape.Circle(43, 36, 3.4f), ink);
            drawing.Fill(Shape.Circle(58, 36, 3.4f), ink);
            drawing.Fill(Shape.Polygon(new(50, 40), new(50, 47), new(66, 45)), "#FF9A2E");
            drawing.Fill(Shape.Circle(50, 72, 3), ink);
            drawing.Fill(Shape.Circle(50, 83, 3), ink);
            drawing.Fill(Shape.Box(29, 19, 42, 7, 3.5f), ink);
            drawing.Fill(Shape.Box(36, 2, 28, 21, 5), ink.Lighter(0.12f), ink);
            drawing.Fill(Shape.Box(36, 14, 28, 6), "#3D9BFF");
        });

    static Picture Flower => Draw("Flower", drawing =>
        {
            const int petals = 6;
            var blossom = Shape.Circle(50, 44, 16);
            for (var i = 0; i < petals; i++)
                blossom = blossom.With(
                    Shape.Ellipse(0, -25, 13, 17).Transformed(50, 44, degrees: i * 360f / petals)
                );
            drawing.Stroke(blossom.Transformed(0, 5), "#A6337F", 7);
            drawing.Fill(blossom.Transformed(0, 5), "#A6337F");
            drawing.Fill(blossom, "#FFB3DD", "#FF6DBB");
            for (var i = 0; i < petals; i++)
                drawing.Fill(
                    Shape.Ellipse(0, -29, 4, 8).Transformed(50, 44, degrees: i * 360f / petals),
                    Colour.White.WithAlpha(0.45f)
                );
            drawing.Fill(Shape.Circle(50, 47, 15), "#D98A00");
            drawing.Fill(Shape.Circle(50, 44, 15), "#FFE27A", Palette.Gold);
            drawing.Fill(Shape.Circle(45, 40, 4), Colour.White.WithAlpha(0.6f));
        });

    static Picture IceLolly => Draw("Ice Lolly", drawing =>
        {
            drawing.Stroke(Shape.Parse("M 50 70 L 50 92"), "#A8703A", 13);
            drawing.Stroke(Shape.Parse("M 50 70 L 50 90"), "#F0C48A", 9);
            var ice = Shape.Box(25, 4, 50, 72, 24).With(Shape.Box(25, 40, 50, 36, 8));
            var bite = Shape.Circle(76, 8, 11).With(Shape.Circle(63, 3, 7));
            ice = ice.Without(bite);
            drawing.Stroke(ice, "#A5304E", 7);
            drawing.Fill(ice, "#FF5B6E");
            drawing.DrawInside(ice, () =>
            {
                drawing.Fill(Shape.Box(0, 28, 100, 24), "#FFC928");
                drawing.Fill(Shape.Box(0, 52, 100, 40), "#35C7E8");
                drawing.Fill(Shape.Box(0, 70, 100, 12), Palette.Ink.WithAlpha(0.18f));
                drawing.Fill(Shape.Box(33, 14, 8, 48, 4), Colour.White.WithAlpha(0.55f));
                drawing.Fill(Shape.Box(58, 20, 5, 40, 2.5f), Palette.Ink.WithAlpha(0.08f));
            });
        });

    static Picture Acorn => Draw("Acorn", drawing =>
        {
            var nut = Shape.Parse("M 20 42 Q 20 78 50 95 Q 80 78 80 42 Z");
            var cap = Shape.Parse(
                "M 13 45 Q 13 18 50 17 Q 87 18 87 45 Q 87 52 79 52 L 21 52 Q 13 52 13 45 Z"
            );
            drawing.Stroke(Shape.Parse("M 50 20 Q 50 10 58 5"), "#5E3318", 10);
            drawing.Stroke(nut.With(cap), "#5E3318", 7);
            drawing.Fill(nut, "#FFC062", "#D9812B");
            drawing.Fill(
                Shape.Ellipse(36, 66, 5, 13).Transformed(0, 0),
                Colour.White.WithAlpha(0.5f)
            );
            drawing.Fill(cap, "#A8672F", "#7F4620");
            drawing.DrawInside(cap, () =>
            {
                for (var x = -20; x < 120; x += 15)
                {
                    drawing.Stroke(Shape.Polygon(new(x, 10), new(x + 44, 56)), "#C98446", 3);
                    drawing.Stroke(Shape.Polygon(new(x + 44, 10), new(x, 56)), "#C98446", 3);
                }
            });
        });

    static Picture Draw(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"Collectible {name}", Size, Size, draw);
}
