using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>Pictures of coins from a chest. The more coins there are, the richer the picture.</summary>
static class CoinGainPictures
{
    const int MinCoinsForHeap = 70;
    const int MinCoinsForBag = 130;
    const int MinCoinsForTreasure = 200;

    static readonly Colour GoldEdge = "#9A5600";

    /// <summary>Returns a picture of a few coins, a heap, a full bag or an open chest.</summary>
    /// <param name="colour">Colour of the bag or chest.</param>
    public static Picture Get(int coins, Colour colour) =>
        coins switch
        {
            < MinCoinsForHeap => Make("Few coins", DrawFewCoins),
            < MinCoinsForBag => Make("Heap of coins", DrawHeap),
            < MinCoinsForTreasure => Make($"Bag of coins {colour.ToHex()}", drawing =>
                DrawBag(drawing, colour)
            ),
            _ => Make($"Treasure {colour.ToHex()}", drawing => DrawTreasure(drawing, colour)),
        };

    static Picture Make(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake(
            name,
            100,
            100,
            drawing =>
            {
                drawing.DrawShadow(
                    Shape.Ellipse(50, 93, 44, 6),
                    Palette.Ink.WithAlpha(0.45f),
                    4,
                    0
                );
                draw(drawing);
            },
            overhang: 12
        );

    static void DrawFewCoins(DrawingContext drawing) =>
        DrawCoins(drawing, 0.5f, (50, 46, 5), (27, 71, -12), (73, 72, 10));

    static void DrawHeap(DrawingContext drawing) =>
        DrawCoins(
            drawing,
            0.36f,
            (50, 22, 6),
            (35, 40, -10),
            (65, 41, 12),
            (22, 60, 8),
            (50, 57, -5),
            (78, 60, -9),
            (10, 79, -12),
            (37, 77, 7),
            (64, 78, -6),
            (90, 79, 10)
        );

    static void DrawBag(DrawingContext drawing, Colour colour)
    {
        var edge = colour.Darker(0.6f);
        DrawCoins(drawing, 0.26f, (40, 10, -15), (59, 9, 12));
        drawing.DrawToy(
            Shape.Parse(
                "M 30 11 Q 40 19 50 12 Q 60 19 70 11 Q 66 24 61 34 L 39 34 Q 34 24 30 11 Z"
            ),
            colour.Darker(0.12f),
            edge,
            new(39, 20)
        );
        drawing.DrawToy(
            Shape.Parse(
                "M 40 32 C 24 40 8 62 10 79 C 12 96 88 96 90 79 C 92 62 76 40 60 32 Q 50 36 40 32 Z"
            ),
            colour,
            edge,
            new(29, 55)
        );
        drawing.DrawToy(Shape.Box(35, 27, 30, 9, 4), Palette.Gold, GoldEdge, new(42, 30));
        DrawCoins(drawing, 0.4f, (50, 66, 0));
        DrawCoins(drawing, 0.27f, (8, 86, -14), (92, 85, 12), (76, 90, -6));
    }

    static void DrawTreasure(DrawingContext drawing, Colour colour)
    {
        var edge = colour.Darker(0.6f);
        drawing.DrawToy(
            Shape.Parse("M 12 50 L 6 18 Q 50 -4 94 18 L 88 50 Z"),
            colour.Darker(0.15f),
            edge,
            new(24, 16)
        );
        drawing.Fill(Shape.Parse("M 17 52 L 13 24 Q 50 6 87 24 L 83 52 Z"), colour.Darker(0.7f));
        DrawCoins(
            drawing,
            0.28f,
            (34, 33, -8),
            (67, 34, 10),
            (22, 46, -14),
            (50, 46, 0),
            (79, 46, 12),
            (36, 51, 8),
            (64, 52, -8)
        );
        drawing.DrawAt(new(33, 6), drawing.DrawCrown, scale: 0.36f, degrees: 6);
        drawing.DrawToy(Shape.Box(8, 55, 84, 36, 7), colour, edge, new(22, 63));
        foreach (var x in (ReadOnlySpan<int>)[18, 72])
            drawing.Fill(Shape.Box(x, 54, 10, 39), "#FFE27A", "#E59A10");
        drawing.DrawToy(Shape.Box(41, 50, 18, 20, 5), Palette.Gold, GoldEdge, new(47, 55));
        drawing.Fill(Shape.Circle(50, 59, 3.5f).With(Shape.Box(48.5f, 60, 3, 6)), GoldEdge);
        DrawCoins(drawing, 0.27f, (5, 87, -14), (95, 87, 12), (81, 92, -6));
    }

    /// <summary>Draws coins in this order. Each has the position of its centre, and an angle in degrees.</summary>
    static void DrawCoins(
        DrawingContext drawing,
        float scale,
        params ReadOnlySpan<(float X, float Y, float Degrees)> coins
    )
    {
        foreach (var (x, y, degrees) in coins)
            drawing.DrawAt(
                new(x, y),
                () => drawing.DrawAt(new(-50, -50), drawing.DrawCoin),
                scale,
                degrees
            );
    }
}
