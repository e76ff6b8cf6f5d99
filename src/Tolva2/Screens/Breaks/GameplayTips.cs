using Tolva2.ArenaItems;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;
using static Tolva2.Presentation.DemoCharacterSettings;

namespace Tolva2.Screens;

/// <summary>The tips that players can read while they wait for a reward. Their texts are in the folder data/texts.</summary>
public static class GameplayTips
{
    /// <summary>Width of the picture above a tip, in canvas units.</summary>
    public const int Width = 760;
    public const int Height = 350;

    const int RuleTipCount = 4;

    static readonly Colour OtherOpponentColour = "#22C08A";

    static readonly DemoCharacterSettings[] Catch =
    [
        MakePlayer(new(-3.8f, -0.9f), new(-1.4f, -1.2f), new(0.6f, -0.7f), new(1, 1.3f)),
        new(EnemyColour, new(4, 0.5f), new(2.4f, 1.5f), new(0.6f, 1.2f), new(-1.6f, 1.5f))
        {
            DiesAtEnd = true,
        },
    ];

    /// <summary>All tips. The first ones explain the rules of the game, see <see cref="RuleTips"/>.</summary>
    public static IReadOnlyList<GameplayTip> All { get; } =
    [
        new("Tip/Loop") { DemoCharacters = [LoopRunner] },
        new("Tip/OwnTrail")
        {
            DemoCharacters =
            [
                MakePlayer(
                    new(-3.8f, -0.4f),
                    new(-1.4f, 1),
                    new(1.6f, 1.4f),
                    new(3.6f, 0),
                    new(2, -1.6f),
                    new(0.4f, -0.6f),
                    new(0.2f, 1.3f)
                ) with
                {
                    DiesAtEnd = true,
                },
            ],
        },
        new("Tip/CutTrail") { DemoCharacters = Catch },
        new("Tip/Home")
        {
            DemoCharacters =
            [
                MakePlayer(new Vector2(-2.4f, 0)) with
                {
                    StartLandRadius = 2,
                },
                new(
                    EnemyColour,
                    new(4.2f, 0.6f),
                    new(2, 1.6f),
                    new(0.5f, 0.8f),
                    new(0.6f, -1),
                    new(2.4f, -1.6f),
                    new(4, -0.2f)
                ),
            ],
        },
        new("Tip/SmallLoops")
        {
            DemoCharacters =
            [
                MakePlayer(
                    new(0, 0),
                    new(-2, 1.5f),
                    new(-3.4f, 0.2f),
                    new(-2, -1.2f),
                    new(0, 0),
                    new(2, 1.4f),
                    new(3.4f, 0),
                    new(2, -1.3f),
                    new(0.3f, 0)
                ),
            ],
        },
        new("Tip/TakeLand") { DemoCharacters = Catch },
        new("Tip/Crown")
        {
            DemoCharacters =
            [
                MakePlayer(new Vector2(-1.4f, -0.1f)) with
                {
                    StartLandRadius = 2.1f,
                    IsCrowned = true,
                },
                new(EnemyColour, new Vector2(3, 0.1f)) { StartLandRadius = 1 },
            ],
        },
        new("Tip/Coast")
        {
            DemoCharacters =
            [
                MakePlayer(
                    new(-3.8f, 0.6f),
                    new(-2, 2),
                    new(1.4f, 2.1f),
                    new(4.8f, 1.9f),
                    new(4.4f, 0),
                    new(1, -0.4f),
                    new(-3.2f, 0.2f)
                ),
            ],
        },
        new("Tip/LongTrail")
        {
            DemoCharacters =
            [
                MakePlayer(
                    new(-4.2f, -0.6f),
                    new(-2, 1.4f),
                    new(0.6f, 0.4f),
                    new(2.6f, 1.5f),
                    new(4.8f, 1)
                ) with
                {
                    DiesAtEnd = true,
                },
                new(EnemyColour, new(3.4f, -1), new(1.4f, -1.6f), new(-0.4f, -0.9f), new(-0.6f, 1)),
            ],
        },
        new("Tip/Surround")
        {
            DemoCharacters =
            [
                MakePlayer(
                    new(-3.8f, 0),
                    new(-1.2f, 1.9f),
                    new(1.8f, 1.9f),
                    new(3.6f, 0),
                    new(1.8f, -1.9f),
                    new(-1.2f, -1.8f),
                    new(-3.4f, -0.2f)
                ),
                new(OtherOpponentColour, new Vector2(0.9f, 0)) { StartLandRadius = 1 },
            ],
        },
        new("Tip/Patience")
        {
            DemoCharacters =
            [
                MakePlayer(new(1.6f, -1.2f), new(1.9f, 0.2f), new(1.7f, 1.4f)) with
                {
                    StartLandRadius = 1,
                },
                new(
                    EnemyColour,
                    new(-4.2f, -0.4f),
                    new(-2, 1.3f),
                    new(0.4f, 1),
                    new(2.6f, 1.4f),
                    new(4.8f, 0.2f)
                )
                {
                    DiesAtEnd = true,
                },
            ],
        },
        new("Tip/WayBack")
        {
            DemoCharacters =
            [
                MakePlayer(
                    new(-4, -0.2f),
                    new(-1, -1.5f),
                    new(2, -1.2f),
                    new(4.8f, 0),
                    new(3, 1.7f),
                    new(0, 1.2f),
                    new(-3.6f, -0.2f)
                ),
            ],
        },
        .. PowerUps.All.Select(bonus => bonus.Tip),
        new("Tip/Pump")
        {
            DemoCharacters =
            [
                MakePlayer(new Vector2(-0.7f, 0)) with
                {
                    StartLandRadius = 2.4f,
                    HasColourPump = true,
                },
            ],
        },
        new(
            "Tip/Prizes",
            (Icons.Coin, -190, 0, 130),
            (Icons.Chest("#C97A2B"), 0, 0, 150),
            (Icons.Gem, 190, 0, 130)
        ),
        new("Tip/SecondChance", (Icons.Gem, 110, 0, 130))
        {
            DemoCharacters = [MakePlayer(new Vector2(-1.7f, 0))],
        },
        new("Tip/Tickets", (Icons.FiveSeconds, 150, 0, 190), (Icons.Ticket, -110, 0, 250)),
        new(
            "Tip/Gems",
            (Icons.Gem, -100, -10, 120),
            (Icons.Gem, 20, 10, 160),
            (Icons.Gem, 140, -15, 100)
        ),
        new("Tip/Coins", (Icons.Coin, 285, -70, 90)) { DemoCharacters = [LoopRunner] },
        new("Tip/KillCoins", (Icons.Coin, 285, -75, 90)) { DemoCharacters = Catch },
        new("Tip/Countries", (Icons.Globe, -120, 0, 190), (Icons.Crown, 130, 0, 140)),
        new("Tip/Chests", (Icons.Chest("#A65BFF"), 0, 0, 270)),
        new("Tip/Turn")
        {
            DemoCharacters =
            [
                MakePlayer(
                    new(-3.8f, 0),
                    new(-1.4f, 1.3f),
                    new(0, 0.4f),
                    new(-1, -1.1f),
                    new(-3.4f, -0.3f)
                ),
                new(EnemyColour, new(4.4f, -0.6f), new(3.4f, 1.2f), new(1.6f, 1), new(1.3f, -0.6f))
                {
                    StartLandRadius = 1.1f,
                },
            ],
        },
        new("Tip/Rest")
        {
            DemoCharacters =
            [
                new("#FFB020", new Vector2(-3.6f, 0)),
                MakePlayer(new Vector2(0, 0)),
                new(OtherOpponentColour, new Vector2(3.6f, 0)),
            ],
        },
    ];

    public static IEnumerable<GameplayTip> RuleTips => All.Take(RuleTipCount);

    public static Element MakeTipBackground(UiKit kit)
    {
        var arena = kit.Icon(TipBackgroundPicture, 0);
        arena.SetSize(TipBackgroundPicture.Size);
        return arena;
    }

    /// <summary>Lighter places on the meadow below the characters: the middle of each, and half of its width.</summary>
    static readonly (float X, float Y, float Radius)[] LightPatches =
    [
        (150, 90, 120),
        (420, 190, 190),
        (650, 80, 90),
        (640, 280, 110),
    ];

    /// <summary>Island in the sea of the popup, on which the characters run.</summary>
    static Picture TipBackgroundPicture =>
        Picture.GetOrMake(
            "Tip Arena",
            Width,
            Height,
            drawing =>
            {
                const float thickness = 26;
                var ground = Climates.LakeLand;
                var shore = Shape.Parse(
                    "M 8 168 C 6 50 40 18 190 14 C 320 2 430 12 580 10 C 726 10 754 50 752 160 C 754 284 720 312 570 314 C 450 322 330 312 190 316 C 40 314 8 288 8 168 Z"
                );
                var waterline = shore.Transformed(0, thickness);
                drawing.Stroke(waterline, Colour.White.WithAlpha(0.3f), 56);
                drawing.Stroke(waterline, Colour.White.WithAlpha(0.5f), 24);
                IslandGround.FillSlab(drawing, shore, thickness, GroundColours.Sand, ground.Side);
                var meadow = shore.Without(shore.Stroked(44));
                drawing.Fill(meadow, ground.Top.Lighter(0.3f), ground.Top);
                drawing.DrawInside(meadow, () =>
                {
                    foreach (var (x, y, radius) in LightPatches)
                        drawing.Fill(
                            Shape.Ellipse(x, y, radius, radius * 0.55f),
                            Colour.White.WithAlpha(0.2f)
                        );
                });
                drawing.Stroke(shore, Colour.White.WithAlpha(0.7f), 4);
            },
            overhang: 24
        );
}
