using Tolva2.ArenaItems;
using Tolva2.Ui;

namespace Tolva2.Breaks;

/// <summary>A piece of advice, and what stands in the picture over it.</summary>
public sealed record Tip(
    string Term,
    params (Picture Picture, float X, float Y, float Size)[] Things
);

/// <summary>What a player may read during a break. The words stand in data/texts.</summary>
public static class Tips
{
    const int RuleCount = 4;

    static readonly Colour Rival = "#FF5B6E";
    static readonly Colour Other = "#22C08A";

    /// <summary>The rules of the game come first.</summary>
    public static IReadOnlyList<Tip> All { get; } =
    [
        new("Tip/Loop", You(-230, 0), (Loop(Palette.You), 90, 0, 250)),
        new(
            "Tip/OwnTrail",
            (Trail(Palette.You), 0, 0, 420),
            You(-200, 10),
            (Icons.Kill, 110, 0, 120)
        ),
        new(
            "Tip/CutTrail",
            (Trail(Rival), 0, 0, 420),
            You(0, 60),
            (Icons.Cube(Rival), 255, 0, 120)
        ),
        new("Tip/Home", (OwnLand, -130, 0, 300), You(-130, 10), (Icons.Cube(Rival), 210, 0, 130)),
        new(
            "Tip/SmallLoops",
            You(0, 10),
            (Loop(Palette.You), -220, 0, 170),
            (Loop(Palette.You), 220, 0, 170)
        ),
        new("Tip/TakeLand", You(-220, 10), (Land(Rival), 130, 0, 290), (Icons.Kill, 130, 5, 130)),
        new("Tip/Crown", You(0, -25), (Icons.Crown, 0, 78, 100)),
        new("Tip/Coast", (OwnLand, -220, 0, 230), You(-220, 5)),
        new("Tip/LongTrail", (Trail(Palette.You), -20, 0, 520), You(260, 0)),
        new(
            "Tip/Surround",
            (Loop(Palette.You), 0, 0, 290),
            (Icons.Cube(Other), 0, 0, 100),
            You(200, -40)
        ),
        new(
            "Tip/Patience",
            (Land(Rival), -240, 0, 200),
            (Trail(Rival), 20, 0, 340),
            (Icons.Cube(Rival), 240, 0, 130)
        ),
        new("Tip/WayBack", (OwnLand, -230, 0, 220), (Trail(Palette.You), 0, 0, 300), You(210, 0)),
        new(
            "Tip/Fever",
            (Trail(Palette.Gold), -130, 0, 280),
            You(70, 0),
            (Icons.Cube(Rival), 260, 20, 100)
        ),
        new("Tip/Shield", You(0, 0), (Bubble, 0, 0, 250), (Icons.Cube(Rival), 230, 0, 110)),
        new("Tip/Eagle", (PowerUpIcons.Eye, 0, 0, 310)),
        new("Tip/Pump", (OwnLand, 0, 0, 330), (ColorPumpView.Filled(Palette.You), 0, 15, 230)),
        new(
            "Tip/Prizes",
            (Icons.Coin, -190, 0, 130),
            (Icons.Chest("#C97A2B"), 0, 0, 150),
            (Icons.Gem, 190, 0, 130)
        ),
        new("Tip/SecondChance", You(-100, 0), (Icons.Gem, 110, 0, 130)),
        new("Tip/Tickets", (Icons.Watch, 150, 0, 190), (Icons.Ticket, -110, 0, 250)),
        new(
            "Tip/Gems",
            (Icons.Gem, -100, -10, 120),
            (Icons.Gem, 20, 10, 160),
            (Icons.Gem, 140, -15, 100)
        ),
        new("Tip/Coins", (OwnLand, -120, 0, 260), (Icons.Coin, 150, 0, 160)),
        new("Tip/KillCoins", (Icons.Kill, -110, 0, 150), (Icons.Coin, 110, 0, 140)),
        new("Tip/Countries", (Icons.Globe, -120, 0, 190), (Icons.Crown, 130, 0, 140)),
        new("Tip/Chests", (Icons.Chest("#A65BFF"), 0, 0, 270)),
        new(
            "Tip/Turn",
            (Icons.Cube(Rival), 190, 30, 130),
            (Trail(Palette.You), -120, 0, 260),
            You(10, 0)
        ),
        new(
            "Tip/Rest",
            (Icons.Cube("#FFB020"), -200, 0, 130),
            You(0, 0),
            (Icons.Cube(Other), 200, 0, 130)
        ),
    ];

    public static IEnumerable<Tip> Rules => All.Take(RuleCount);

    public static Element MakeArena(Kit kit)
    {
        var arena = kit.Icon(Arena, 0);
        arena.SetSize(Arena.Size);
        return arena;
    }

    static Picture Arena => Picture.Of("Tip Arena", 760, 350, drawing =>
        {
            var card = Shape.Box(0, 0, 760, 350, 40);
            drawing.Fill(card, Palette.WaterTop, Palette.WaterFoot);
            drawing.Inside(card, () =>
            {
                drawing.Fill(Shape.Box(28, 40, 704, 298, 70), Palette.GroundSide);
                drawing.Fill(Shape.Box(28, 20, 704, 298, 70), Palette.Ground);
            });
        });

    static Picture Bubble => Picture.Of("Tip Bubble", 100, 100, drawing =>
        {
            var bubble = Shape.Circle(50, 50, 46);
            drawing.Glow(bubble, Palette.You.WithAlpha(0.05f), Palette.You.WithAlpha(0.4f));
            drawing.Line(bubble, Palette.You.Lighter(0.5f), 4);
        });

    static (Picture, float, float, float) You(float x, float y) =>
        (Icons.Cube(Palette.You), x, y, 150);

    /// <summary>Light enough to see who stands on it.</summary>
    static Picture OwnLand => Land(Palette.You.Lighter(0.45f));

    static Picture Land(Colour colour) =>
        Picture.Of($"Tip Land {colour.ToHex()}", 100, 100, drawing =>
        {
            var land = Shape.Parse(
                "M 20 22 Q 50 2 80 20 Q 104 46 84 74 Q 52 98 20 80 Q -4 50 20 22"
            );
            drawing.Fill(land.Moved(0, 4), colour.Darker(0.3f));
            drawing.Fill(land, colour);
            drawing.Line(land, colour.Lighter(0.3f), 2);
        });

    static Picture Trail(Colour colour) =>
        Picture.Of($"Tip Trail {colour.ToHex()}", 100, 100, drawing =>
        {
            var way = Shape.Parse("M 4 56 C 26 36 44 70 96 50");
            drawing.Line(way, colour.WithAlpha(0.45f), 9);
            drawing.Line(way, colour.Lighter(0.4f), 3);
        });

    static Picture Loop(Colour colour) =>
        Picture.Of($"Tip Loop {colour.ToHex()}", 100, 100, drawing =>
        {
            var way = Shape.Ellipse(50, 50, 42, 38);
            drawing.Fill(way, colour.WithAlpha(0.18f));
            drawing.Line(way, colour.WithAlpha(0.5f), 12);
            drawing.Line(way, colour.Lighter(0.4f), 4);
        });
}
