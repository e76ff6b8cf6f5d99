using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Large gardens on the player's land, each of which has its own outline. Their hedges have wide gaps, because players could take
/// a closed hedge for a trail.
/// </summary>
static class LandGardens
{
    static readonly Colour Lawn = "#9CD88C";
    static readonly Colour LawnEdge = "#5FA968";
    static readonly Colour Hedge = "#46AD78";
    static readonly Colour Gravel = "#F6E8C6";
    static readonly Colour Stone = "#E4E9F4";
    static readonly Colour Water = "#5FD6E4";
    static readonly Colour Wood = "#C89563";
    static readonly Colour Pink = "#FF9CC4";
    static readonly Colour Yellow = "#FFD65C";
    static readonly Colour Coral = "#FF8F7A";
    static readonly Colour Lilac = "#C9A4FF";

    /// <summary>How far the edge of a lawn reaches below it.</summary>
    const float LawnThickness = 2.4f;

    const float BushRadius = 3.1f;
    const float BushSpacing = 4.6f;

    /// <summary>A round garden with four flower beds around a fountain.</summary>
    static readonly PlantPicture Fountain = Make(
        "Fountain garden",
        Shape.Ellipse(42, 48, 38, 33),
        drawing =>
        {
            drawing.Stroke(Shape.Parse("M 42 15 V 81 M 4 48 H 80"), Gravel, 7);
            drawing.Fill(Shape.Ellipse(42, 48, 16, 14), Gravel);
            foreach (
                var (x, y, colour) in ((float, float, Colour)[])
                    [(-1, -1, Pink), (1, -1, Yellow), (-1, 1, Lilac), (1, 1, Coral)]
            )
            foreach (var (offsetX, offsetY) in ((float, float)[])[(21, 8), (13, 18), (22, 16)])
                DrawFlower(drawing, 42 + x * offsetX, 48 + y * offsetY, colour);
            for (var degrees = 18; degrees < 360; degrees += 9)
                if (degrees % 90 is >= 18 and <= 72)
                    DrawBush(
                        drawing,
                        new Vector2(42, 48) + Maths.Direction(degrees) * new Vector2(35, 30)
                    );
            DrawFountain(drawing, 42, 48);
        }
    );

    /// <summary>Rows of flowers in a corner between two hedges.</summary>
    static readonly PlantPicture Corner = Make(
        "Corner garden",
        Shape.Parse(
            "M 10 14 H 74 Q 80 14 80 20 V 38 Q 80 44 74 44 H 46 Q 41 44 41 49 V 78 Q 41 84 35 84 H 10 Q 4 84 4 78 V 20 Q 4 14 10 14 Z"
        ),
        drawing =>
        {
            foreach (
                var (inset, colour) in ((float, Colour)[])[(10, Coral), (17, Yellow), (24, Pink)]
            )
            {
                for (var x = 4 + inset; x < 78; x += 6)
                    DrawFlower(drawing, x, 14 + inset, colour);
                for (var y = 20 + inset; y < 82; y += 6)
                    DrawFlower(drawing, 4 + inset, y, colour);
            }
            DrawHedge(drawing, new(7, 17), new(77, 17));
            DrawHedge(drawing, new(7, 21), new(7, 80));
        }
    );

    /// <summary>Fruit trees in rows on a meadow with a wooden fence at two sides.</summary>
    static readonly PlantPicture Orchard = Make(
        "Orchard garden",
        Shape.Parse(
            "M 17 18 L 74 12 Q 80 12 80 18 L 78 70 Q 78 76 72 77 L 12 84 Q 6 84 6 78 L 11 24 Q 12 18 17 18 Z"
        ),
        drawing =>
        {
            drawing.Stroke(
                Shape.Parse("M 12 25 L 76 18 M 7 80 L 34 77 M 52 75 L 76 72"),
                Wood,
                1.6f
            );
            for (var row = 0; row < 3; row++)
            for (var column = 0; column < 4; column++)
                DrawFruitTree(
                    drawing,
                    20 + column * 15.5f - row * 1.8f,
                    32 + row * 17 - column * 1.7f,
                    (row + column) % 2 == 0 ? Coral : Yellow
                );
        }
    );

    /// <summary>A pond with water lilies, between a few bushes.</summary>
    static readonly PlantPicture Pond = Make(
        "Pond garden",
        Shape.Parse(
            "M 6 52 C 2 30 22 22 38 26 C 50 29 56 14 68 18 C 82 23 84 46 76 60 C 68 76 48 70 36 76 C 22 83 9 70 6 52 Z"
        ),
        drawing =>
        {
            var pond = Shape.Parse(
                "M 19 52 C 19 38 33 37 43 39 C 54 41 60 33 66 40 C 72 48 64 58 52 58 C 42 58 38 65 30 65 C 23 65 19 60 19 52 Z"
            );
            drawing.Stroke(pond, Gravel, 6);
            drawing.Fill(pond, Water);
            foreach (var (x, y) in ((float, float)[])[(30, 48), (37, 56), (57, 47)])
            {
                drawing.Fill(Shape.Ellipse(x, y, 4.2f, 3.2f), Hedge);
                drawing.Fill(Shape.Circle(x + 1, y - 1, 1.6f), Pink);
            }
            foreach (
                var (x, y) in ((float, float)[])
                    [(13, 44), (17, 37), (24, 32), (72, 30), (75, 38), (60, 66), (54, 68), (15, 66)]
            )
                DrawBush(drawing, new(x, y));
            foreach (
                var (x, y) in ((float, float)[])[(63, 25), (57, 30), (42, 69), (70, 58), (24, 72)]
            )
                DrawFlower(drawing, x, y, Yellow);
        }
    );

    /// <summary>Flowers in arcs, like a rainbow.</summary>
    static readonly PlantPicture Rainbow = Make(
        "Rainbow garden",
        Shape.Parse(
            "M 4 66 A 38 44 0 0 1 80 66 Q 80 72 74 72 H 58 Q 54 72 53 67 A 11 12 0 0 0 31 67 Q 30 72 26 72 H 10 Q 4 72 4 66 Z"
        ),
        drawing =>
        {
            foreach (
                var (radius, colour) in ((float, Colour)[])
                    [(33, Coral), (27.5f, Yellow), (22, Pink), (16.5f, Lilac)]
            )
            {
                var count = (int)(radius * 0.55f);
                for (var i = 0; i <= count; i++)
                {
                    var place = Maths.Direction(180 + 180f * i / count) * new Vector2(1, 1.14f);
                    DrawFlower(drawing, 42 + place.X * radius, 67 + place.Y * radius, colour);
                }
            }
        }
    );

    /// <summary>A lawn with parasols and blankets.</summary>
    static readonly PlantPicture Picnic = Make(
        "Picnic garden",
        Shape.Parse(
            "M 18 26 Q 42 18 66 26 Q 82 32 80 48 Q 82 64 66 70 Q 42 78 18 70 Q 2 64 4 48 Q 2 32 18 26 Z"
        ),
        drawing =>
        {
            DrawBlanket(drawing, 30, 56, Lilac);
            DrawBlanket(drawing, 63, 48, Yellow);
            DrawParasol(drawing, 21, 44, Coral);
            DrawParasol(drawing, 52, 36, Pink);
            foreach (
                var (x, y) in ((float, float)[])
                    [(10, 56), (13, 62), (72, 34), (75, 40), (50, 69), (56, 68), (62, 66), (34, 27)]
            )
                DrawBush(drawing, new(x, y));
        }
    );

    public static readonly PlantPicture[] All = [Fountain, Corner, Pond, Orchard, Rainbow, Picnic];

    static PlantPicture Make(string name, Shape lawn, Action<DrawingContext> draw) =>
        new(
            name,
            drawing => drawing.Fill(lawn.Transformed(0, LawnThickness), Colour.White),
            drawing =>
            {
                drawing.Fill(lawn, Lawn);
                draw(drawing);
            }
        )
        {
            IsFlat = true,
            IsGarden = true,
            OwnColours = (LawnEdge, Colour.White),
        };

    static void DrawHedge(DrawingContext drawing, Vector2 from, Vector2 to)
    {
        var count = (int)(Vector2.Distance(from, to) / BushSpacing);
        for (var i = 0; i <= count; i++)
            DrawBush(drawing, Vector2.Lerp(from, to, (float)i / count));
    }

    static void DrawBush(DrawingContext drawing, Vector2 middle) =>
        DrawBall(drawing, middle.X, middle.Y, BushRadius, Hedge);

    static void DrawBall(DrawingContext drawing, float x, float y, float radius, Colour colour)
    {
        drawing.Fill(Shape.Circle(x, y + radius * 0.45f, radius), colour.Darker(0.35f));
        drawing.Fill(Shape.Circle(x, y, radius), colour);
        drawing.Fill(
            Shape.Circle(x - radius * 0.2f, y - radius * 0.28f, radius * 0.6f),
            colour.Lighter(0.18f)
        );
    }

    static void DrawFruitTree(DrawingContext drawing, float x, float y, Colour fruit)
    {
        drawing.Fill(Shape.Ellipse(x + 2, y + 5, 6, 3.4f), LawnEdge);
        DrawBall(drawing, x, y, 5.6f, Hedge);
        foreach (
            var (offsetX, offsetY) in ((float, float)[])[(-2.4f, 0.6f), (1.8f, -2), (1.6f, 2.6f)]
        )
            drawing.Fill(Shape.Circle(x + offsetX, y + offsetY, 1.2f), fruit);
    }

    static void DrawFlower(DrawingContext drawing, float x, float y, Colour colour)
    {
        drawing.DrawPetals(new(x, y), 1.7f, 1.4f, colour);
        drawing.Fill(Shape.Circle(x, y, 0.9f), Colour.White);
    }

    static void DrawBlanket(DrawingContext drawing, float x, float y, Colour colour)
    {
        drawing.Fill(Shape.Box(x - 7, y - 5, 14, 10, 1), Colour.White);
        for (var row = 0; row < 3; row++)
        for (var column = row % 2; column < 4; column += 2)
            drawing.Fill(Shape.Box(x - 7 + column * 3.5f, y - 5 + row * 3.4f, 3.5f, 3.3f), colour);
    }

    static void DrawParasol(DrawingContext drawing, float x, float y, Colour colour)
    {
        const float radius = 9;
        drawing.Fill(Shape.Ellipse(x + 4, y + 6, radius, radius * 0.8f), LawnEdge);
        var roof = Shape.Circle(x, y, radius);
        drawing.Fill(roof, colour);
        drawing.DrawInside(roof, () =>
        {
            for (var degrees = 0; degrees < 360; degrees += 90)
                drawing.Fill(
                    Shape.Polygon(
                        new(x, y),
                        new Vector2(x, y) + Maths.Direction(degrees) * radius * 2,
                        new Vector2(x, y) + Maths.Direction(degrees + 45) * radius * 2
                    ),
                    Colour.White
                );
        });
        drawing.Fill(Shape.Circle(x, y, 1.4f), colour.Darker());
    }

    static void DrawFountain(DrawingContext drawing, float x, float y)
    {
        drawing.Fill(Shape.Ellipse(x, y + 2.4f, 11, 9), Stone.Darker(0.3f));
        drawing.Fill(Shape.Ellipse(x, y, 11, 9), Stone);
        drawing.Fill(Shape.Ellipse(x, y, 8.4f, 6.6f), Water);
        drawing.Fill(Shape.Ellipse(x, y - 1, 3.4f, 2.6f), Stone);
        drawing.Stroke(
            Shape.Parse("M 0 -2 V -8 M -1 -7 Q -6 -9 -6 -1 M 1 -7 Q 6 -9 6 -1").Transformed(x, y),
            Colour.White,
            1.5f
        );
    }
}
