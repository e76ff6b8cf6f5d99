using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Pictures of festive things on an <see cref="Island"/>. Each one stands on the middle of its lower edge.</summary>
static class FestivePictures
{
    static readonly Colour Wood = "#A8693C";

    /// <summary>Distance of a flag's pole from the left of its picture. The flag flies to the right.</summary>
    const float PoleX = 90;

    /// <summary>Half of the width of the shadow that a thin pole casts on the ground.</summary>
    const float PoleShadowRadius = 32;

    /// <summary>Half of the height of a rock's top, which is seen at an angle.</summary>
    const float LavaRockRadius = 27;

    static readonly Colour[] PennantColours =
    [
        Palette.Danger,
        Palette.Gold,
        Palette.PlayerBlue,
        Palette.Green,
        "#FF7AC3",
    ];

    /// <summary>Pennants on two lines between high poles. A hero fits between the poles.</summary>
    public static Picture Garland() => Draw("Garland", 820, 620, shadowRadius: 60, drawing =>
        {
            foreach (var x in (float[])[30, 790])
            {
                drawing.Stroke(Shape.Polygon(new(x, 40), new(x, 606)), Wood.Darker(0.3f), 22);
                drawing.Stroke(Shape.Polygon(new(x - 3, 40), new(x - 3, 606)), Wood.Lighter(), 10);
                drawing.Fill(Shape.Circle(x, 30, 22), Palette.Gold.Darker(0.3f));
                drawing.Fill(Shape.Circle(x, 26, 22), Palette.Gold.Lighter(0.4f), Palette.Gold);
            }
            DrawPennants(drawing, top: 60, sag: 120, count: 11);
        });

    public static Picture Stall(Colour colour) =>
        Draw($"Stall {colour.ToHex()}", 150, 150, shadowRadius: 60, drawing =>
        {
            drawing.Fill(Shape.Box(20, 50, 8, 94), Wood.Darker());
            drawing.Fill(Shape.Box(122, 50, 8, 94), Wood.Darker());
            drawing.Fill(Shape.Box(16, 98, 118, 46, 6), Wood.Darker(0.3f));
            drawing.Fill(Shape.Box(12, 90, 126, 16, 6), Wood.Lighter(0.45f), Wood.Lighter(0.2f));
            foreach (var (x, fruit) in new[] { (36f, "#FFB81C"), (58, "#FF5B6E"), (80, "#2FCB74") })
                drawing.Fill(Shape.Circle(x + 16, 84, 10), ((Colour)fruit).Lighter(), fruit);
            const int stripeCount = 5;
            const float width = 142f / stripeCount;
            for (var i = 0; i < stripeCount; i++)
            {
                var cloth = i % 2 == 0 ? colour : Colour.White;
                var x = 4 + i * width;
                var stripe = Shape
                    .Box(x, 14, width, 44)
                    .With(Shape.Ellipse(x + width / 2, 58, width / 2, 12));
                drawing.Fill(stripe.Transformed(0, 5), cloth.Darker(0.35f));
                drawing.Fill(stripe, cloth.Lighter(0.2f), cloth);
            }
        });

    public static Picture Parasol() => Draw("Parasol", 120, 150, PoleShadowRadius, drawing =>
        {
            drawing.Stroke(Shape.Polygon(new(60, 40), new(60, 142)), Wood.Lighter(0.3f), 8);
            var roof = Shape.Parse(
                "M 4 72 Q 8 14 60 10 Q 112 14 116 72 Q 88 58 60 72 Q 32 58 4 72 Z"
            );
            drawing.Fill(roof.Transformed(0, 7), Palette.Danger.Darker(0.35f));
            drawing.Fill(roof, Palette.Danger.Lighter(0.2f), Palette.Danger);
            drawing.DrawInside(roof, () =>
                drawing.Fill(
                    Shape.Parse("M 60 10 Q 30 30 30 80 H 90 Q 90 30 60 10 Z"),
                    Colour.White
                )
            );
        });

    public static Picture FinishFlag() =>
        Draw("Finish flag", 2 * PoleX, 150, PoleShadowRadius, drawing =>
        {
            const float square = 19;
            DrawPole(drawing);
            var cloth = Shape.Box(PoleX + 4, 14, 4 * square, 3 * square, 5);
            drawing.Fill(cloth.Transformed(0, 6), Palette.Ink.Darker());
            drawing.Fill(cloth, Colour.White);
            drawing.DrawInside(cloth, () =>
            {
                for (var i = 0; i < 12; i += 1)
                    if ((i / 4 + i) % 2 == 0)
                        drawing.Fill(
                            Shape.Box(
                                PoleX + 4 + i % 4 * square,
                                14 + i / 4 * square,
                                square,
                                square
                            ),
                            Palette.Ink
                        );
            });
        });

    public static Picture Banner(Colour colour) =>
        Draw($"Banner {colour.ToHex()}", 2 * PoleX, 150, PoleShadowRadius, drawing =>
        {
            DrawPole(drawing);
            var cloth = Shape.Parse("M 0 14 H 82 L 64 40 L 82 66 H 0 Z").Transformed(PoleX, 0);
            drawing.Fill(cloth.Transformed(0, 6), colour.Darker(0.4f));
            drawing.Fill(cloth, colour.Lighter(0.3f), colour);
            drawing.Stroke(cloth, Colour.White, 4);
        });

    /// <summary>Size of the cloth of a <see cref="HangingBanner"/>, with room for a name and a number.</summary>
    public static readonly Vector2 HangingBannerSize = new(370, 214);

    /// <summary>Cloth that hangs from a golden rod, for a text in front of it.</summary>
    public static Picture HangingBanner(Colour colour) =>
        Picture.GetOrMake(
            $"Hanging banner {colour.ToHex()}",
            HangingBannerSize.X,
            HangingBannerSize.Y,
            drawing =>
            {
                var cloth = Shape.Parse("M 22 16 H 348 V 206 L 185 176 L 22 206 Z");
                drawing.DrawShadow(cloth, Palette.Ink.WithAlpha(0.4f), 10, 14);
                drawing.Fill(cloth.Transformed(0, 8), colour.Darker(0.5f));
                drawing.Fill(cloth, colour.Lighter(0.12f), colour.Darker(0.16f));
                drawing.DrawInside(cloth, () =>
                {
                    foreach (var x in (float[])[22, 132, 242])
                        drawing.Fill(Shape.Box(x, 16, 42, 200), Colour.White.WithAlpha(0.08f));
                    drawing.Fill(Shape.Box(22, 16, 326, 22), Palette.Ink.WithAlpha(0.22f));
                });
                drawing.Stroke(cloth, Colour.White, 8);
                var rod = Shape.Box(8, 6, 354, 20, 10);
                drawing.Fill(rod.Transformed(0, 6), Palette.Gold.Darker(0.4f));
                drawing.Fill(rod, Palette.Gold.Lighter(0.4f), Palette.Gold);
                foreach (var x in (float[])[12, 358])
                {
                    drawing.Fill(Shape.Circle(x, 20, 16), Palette.Gold.Darker(0.4f));
                    drawing.Fill(Shape.Circle(x, 16, 16), Palette.Gold.Lighter(0.4f), Palette.Gold);
                }
            },
            overhang: 24
        );

    /// <summary>Sailing boat with the foam around it.</summary>
    public static Picture Boat(Colour colour) =>
        Picture.GetOrMake($"Toy boat {colour.ToHex()}", 150, 150, drawing =>
        {
            drawing.Fill(Shape.Ellipse(70, 132, 68, 13), Colour.White.WithAlpha(0.35f));
            drawing.Fill(Shape.Ellipse(78, 130, 50, 9), Colour.White.WithAlpha(0.6f));
            var hull = Shape.Parse("M 26 98 H 128 Q 126 130 100 132 H 54 Q 32 130 26 98 Z");
            drawing.Fill(hull, colour.Lighter(0.15f), colour.Darker(0.2f));
            drawing.Fill(Shape.Box(22, 92, 110, 13, 6), Colour.White);
            drawing.Stroke(Shape.Polygon(new(72, 14), new(72, 94)), Wood, 7);
            drawing.Fill(Shape.Parse("M 80 16 Q 124 50 122 86 H 80 Z"), Colour.White, "#DCE9FB");
            drawing.Fill(Shape.Parse("M 64 28 Q 40 56 34 86 H 64 Z"), colour.Lighter(), colour);
        });

    /// <summary>Dark column of rock that glows at its foot. A character can stand on it.</summary>
    /// <param name="height">Height of the middle of the column's top above its foot.</param>
    public static Picture LavaRock(float height) =>
        Draw($"Lava rock {height}", 180, height + LavaRockRadius, shadowRadius: 88, drawing =>
        {
            Colour stone = "#6B4A6E";
            var foot = Shape.Ellipse(90, height + 2, 84, 24);
            var side = Shape.Box(12, 30, 156, height - 30).With(foot);
            drawing.Stroke(foot, ((Colour)"#FF8A3C").WithAlpha(0.5f), 10);
            drawing.Fill(side, stone.Darker(0.25f), "#B8453A");
            drawing.DrawInside(side, () =>
            {
                drawing.Fill(Shape.Box(12, 30, 44, height), Colour.White.WithAlpha(0.1f));
                drawing.Fill(Shape.Box(126, 30, 44, height), Palette.Ink.WithAlpha(0.2f));
            });
            var top = Shape.Ellipse(90, LavaRockRadius, 82, 25);
            drawing.Fill(top.Transformed(0, 8), stone.Darker(0.4f));
            drawing.Fill(top, stone.Lighter(0.35f), stone.Lighter(0.1f));
        });

    /// <summary>Pole for a large flag, with a golden ball on top.</summary>
    public static Picture LongFlagPole => Picture.GetOrMake("Long flag pole", 52, 760, drawing =>
        {
            drawing.Fill(
                Shape.Box(13, 20, 26, 740, 13),
                Palette.Ink.Lighter(0.45f),
                Palette.Ink.Lighter(0.2f)
            );
            drawing.Fill(Shape.Circle(26, 26, 26), Palette.Gold);
        });

    static void DrawPole(DrawingContext drawing)
    {
        drawing.Stroke(Shape.Polygon(new(PoleX, 12), new(PoleX, 142)), Wood.Darker(), 9);
        drawing.Fill(Shape.Circle(PoleX, 9, 8), Palette.Gold);
    }

    static void DrawPennants(DrawingContext drawing, float top, float sag, int count)
    {
        const float left = 30;
        const float width = 760;
        drawing.Stroke(
            Shape.Parse(
                $"M {left} {top} Q {left + width / 2} {top + 2 * sag} {left + width} {top}"
            ),
            Colour.White,
            6
        );
        for (var i = 0; i < count; i++)
        {
            var fraction = (i + 0.5f) / count;
            var x = left + fraction * width;
            var y = top + 4 * sag * fraction * (1 - fraction);
            var colour = PennantColours[i % PennantColours.Length];
            var pennant = Shape.Polygon(new(x - 27, y), new(x + 27, y), new(x, y + 62));
            drawing.Fill(pennant.Transformed(0, 6), colour.Darker(0.35f));
            drawing.Fill(pennant, colour.Lighter(0.2f), colour);
        }
    }

    static Picture Draw(
        string name,
        float width,
        float height,
        float shadowRadius,
        Action<DrawingContext> draw
    ) => Picture.GetOrMake($"Festive {name}", width, height, drawing =>
        {
            drawing.FillRadialGradient(
                Shape.Ellipse(width / 2, height - 10, shadowRadius, 10),
                Palette.Ink.WithAlpha(0.45f),
                Palette.Ink.WithAlpha(0)
            );
            draw(drawing);
        });
}
