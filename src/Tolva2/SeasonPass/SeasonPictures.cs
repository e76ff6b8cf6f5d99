using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Pictures of what only the landscapes of the seasons show: the weather, the sky and a few plants.</summary>
static class SeasonPictures
{
    static readonly Colour Fire = "#FF7A2C";
    static readonly Colour Lava = "#FFC83D";

    public static Picture Sun => Draw("Sun", 260, 260, drawing =>
        {
            drawing.FillRadialGradient(
                Shape.Circle(130, 130, 130),
                Colour.White.WithAlpha(0.9f),
                Colour.White.WithAlpha(0)
            );
            drawing.Fill(Shape.Circle(130, 130, 72), "#FFF3B0", "#FFD048");
        });

    public static Picture Stars => Draw("Stars", 984, 420, drawing =>
        {
            for (var i = 1; i <= 44; i++)
            {
                var place = GetScatteredPoint(i) * new Vector2(drawing.Width, drawing.Height);
                drawing.Fill(
                    Shape.Star(place.X, place.Y, 4 + i % 4 * 2, 2, 4),
                    Colour.White.WithAlpha(0.85f)
                );
            }
        });

    public static Picture Comet => Draw("Comet", 460, 260, drawing =>
        {
            foreach (var (end, alpha) in new[] { (20f, 0.25f), (60f, 0.35f), (110f, 0.5f) })
                drawing.Fill(
                    Shape.Polygon(new(70, 160), new(460 - end, end / 3), new(112, 222)),
                    Lava.Lighter().WithAlpha(alpha)
                );
            drawing.FillRadialGradient(Shape.Circle(88, 192, 68), Colour.White, Lava.WithAlpha(0));
            drawing.Fill(Shape.Circle(88, 192, 38), "#FFF6D0", Lava);
        });

    public static Picture Aurora => Draw("Aurora", 984, 330, drawing =>
        {
            DrawCurtain(0, "#8C6BFF");
            DrawCurtain(60, "#4DF0B4");

            void DrawCurtain(float y, Colour colour) =>
                drawing.DrawAt(new(0, y), () =>
                    drawing.Fill(
                        Shape.Parse(
                            "M 0 40 Q 170 -50 330 40 T 640 40 T 984 0 V 170 Q 820 270 640 190 T 330 200 T 0 180 Z"
                        ),
                        colour.WithAlpha(0),
                        colour.WithAlpha(0.85f)
                    )
                );
        });

    public static Picture DarkCloud =>
        Draw("Dark cloud", 520, 210, drawing =>
            drawing.DrawTinted("#4A5680", () => drawing.Draw(CoastPictures.WhiteCloud))
        );

    public static Picture Lightning => Draw("Lightning", 130, 240, drawing =>
        {
            var bolt = Shape.Parse("M 62 0 L 8 124 H 54 L 28 240 L 124 86 H 74 L 104 0 Z");
            drawing.Stroke(bolt, Colour.White.WithAlpha(0.35f), 26);
            drawing.Fill(bolt, Colour.White, Palette.Gold);
        });

    public static Picture Raindrop =>
        Draw("Raindrop", 24, 56, drawing =>
            drawing.Stroke(
                Shape.Polygon(new(4, 4), new(20, 52)),
                ((Colour)"#DDF0FF").WithAlpha(0.75f),
                5
            )
        );

    public static Picture Snowflake =>
        Draw("Snowflake", 20, 20, drawing =>
            drawing.Fill(Shape.Circle(10, 10, 8), Colour.White.WithAlpha(0.9f))
        );

    public static Picture Bubble => Draw("Bubble", 50, 50, drawing =>
        {
            drawing.Fill(Shape.Circle(25, 25, 20), Colour.White.WithAlpha(0.2f));
            drawing.Stroke(Shape.Circle(25, 25, 20), Colour.White.WithAlpha(0.8f), 4);
            drawing.Fill(Shape.Circle(18, 17, 5), Colour.White);
        });

    public static Picture Ember => Draw("Ember", 24, 24, drawing =>
        {
            drawing.FillRadialGradient(Shape.Circle(12, 12, 12), Fire, Fire.WithAlpha(0));
            drawing.Fill(Shape.Circle(12, 12, 5), Lava);
        });

    public static Picture Petal => DrawLeaf("Petal", "#F0489F");

    public static Picture Leaf => DrawLeaf("Leaf", "#1F9E56");

    public static Picture Bee => Draw("Bee", 80, 64, drawing =>
        {
            foreach (var degrees in new[] { -20f, 25f })
                drawing.Fill(
                    Shape.Ellipse(0, 0, 12, 20).Transformed(38, 16, degrees: degrees),
                    Colour.White.WithAlpha(0.85f)
                );
            var body = Shape.Ellipse(40, 40, 30, 20);
            drawing.Fill(body, "#FFE07A", Palette.Gold);
            drawing.DrawInside(body, () =>
            {
                foreach (var x in new[] { 18f, 36f })
                    drawing.Fill(Shape.Box(x, 16, 9, 50), Palette.Ink);
            });
            drawing.Fill(Shape.Circle(59, 36, 4), Palette.Ink);
        });

    /// <summary>Honey that runs down from the upper edge of the picture.</summary>
    public static Picture Honey => Draw("Honey", 984, 190, drawing =>
        {
            var honey = Shape.Box(0, -40, 984, 80);
            foreach (
                var (x, length) in new[]
                {
                    (40f, 130f),
                    (130, 70),
                    (226, 150),
                    (330, 60),
                    (430, 96),
                }
            )
                honey = honey
                    .With(Shape.Box(x - 30, 0, 60, length, 30))
                    .With(Shape.Box(984 - x * 0.9f - 26, 0, 52, length * 0.8f, 26));
            drawing.DrawSide(honey, 8, "#C97A00");
            drawing.Fill(honey, "#FFC52E", "#F09A00");
        });

    public static Picture Coral => Draw("Coral", 160, 200, drawing =>
        {
            var coral = Shape
                .Parse(
                    "M 80 196 V 40 M 80 150 Q 26 140 26 76 M 80 120 Q 132 116 134 50 M 40 118 Q 8 104 10 84 M 120 96 Q 150 100 152 80"
                )
                .Stroked(19);
            drawing.DrawSide(coral, 7, "#C2304F");
            drawing.Fill(coral, "#FF9AA6", "#FF5B6E");
        });

    public static Picture Lavender => Draw("Lavender", 150, 150, drawing =>
        {
            foreach (var (x, top) in new[] { (20f, 54f), (48, 26), (76, 8), (104, 30), (130, 56) })
            {
                drawing.Stroke(
                    Shape.Polygon(new(75 + (x - 75) * 0.4f, 148), new(x, top + 40)),
                    "#5FA86B",
                    6
                );
                for (var i = 0; i < 4; i++)
                    drawing.Fill(
                        Shape.Ellipse(x, top + i * 16, 7 + i * 2, 11),
                        "#A46BFF",
                        "#6A35C9"
                    );
            }
        });

    public static Picture MangoTree =>
        DrawPlantWithFruit(
            "Mango tree",
            DecorationPictures.Tree(),
            [new(36, 60), new(60, 84), new(84, 62), new(62, 40)],
            "#FF9A1F"
        );

    public static Picture RoseBush =>
        DrawPlantWithFruit(
            "Rose bush",
            DecorationPictures.Bush(),
            [new(30, 116), new(50, 98), new(74, 92), new(92, 116), new(62, 120)],
            "#E8327F"
        );

    public static Picture Volcano => Draw("Volcano", 420, 330, drawing =>
        {
            foreach (var (x, y, size) in new[] { (250f, 40f, 44f), (196, 24, 34), (210, 64, 30) })
                drawing.Fill(Shape.Circle(x, y, size), ((Colour)"#5E3348").WithAlpha(0.55f));
            var mountain = Shape.Parse(
                "M 0 312 Q 120 270 162 100 Q 210 124 258 100 Q 300 270 420 300 Q 210 350 0 312 Z"
            );
            drawing.Fill(mountain, "#8A3A50", "#5A3046");
            drawing.DrawInside(mountain, () =>
                drawing.Fill(
                    Shape.Parse(
                        "M 150 90 H 270 L 268 170 Q 256 200 246 160 Q 236 150 232 220 Q 214 270 202 210 Q 196 150 184 170 Q 170 190 160 140 Z"
                    ),
                    Lava,
                    Fire
                )
            );
        });

    /// <summary>
    /// Returns one of many points that are spread evenly, but not in rows. Both coordinates are from 0 to 1.
    /// </summary>
    /// <param name="index">Number of the point, from 1.</param>
    public static Vector2 GetScatteredPoint(int index) =>
        new(index * 0.7549f % 1, index * 0.5698f % 1);

    static Picture DrawLeaf(string name, Colour colour) =>
        Draw(name, 40, 40, drawing =>
            drawing.Fill(Shape.Parse("M 4 30 Q 4 6 34 6 Q 36 34 4 30 Z"), colour.Lighter(), colour)
        );

    static Picture DrawPlantWithFruit(string name, Picture plant, Vector2[] fruit, Colour colour) =>
        Draw(name, plant.Size.X, plant.Size.Y, drawing =>
        {
            drawing.Draw(plant);
            foreach (var place in fruit)
            {
                drawing.Fill(Shape.Circle(place.X, place.Y + 2, 10), colour.Darker());
                drawing.Fill(Shape.Circle(place.X, place.Y, 10), colour.Lighter(), colour);
            }
        });

    static Picture Draw(string name, float width, float height, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"Season {name}", width, height, draw);
}
