using Tolva2.ArenaItems;
using Tolva2.Missions;
using Tolva2.Ui;

namespace Tolva2.WeeklyMissions;

/// <summary>Icons for the kinds of progress that missions count.</summary>
static class MissionIcons
{
    public static Picture GetIcon(MissionMetrics metric) =>
        metric switch
        {
            MissionMetrics.PaintCollect => OwnLand,
            MissionMetrics.PaintSteal => StolenLand,
            MissionMetrics.Loops => Loop,
            MissionMetrics.Revives => Icons.Heart,
            MissionMetrics.Keys => Icons.Key,
            MissionMetrics.Towers => Tower,
            MissionMetrics.Kills => Icons.Kill,
            MissionMetrics.KillKing or MissionMetrics.BecomeKing => Icons.Crown,
            MissionMetrics.OutsidePlayerZone => OutsideOwnLand,
            MissionMetrics.InsideOpponentZone => InsideOpponentLand,
            MissionMetrics.Plays => Play,
            MissionMetrics.Powerups => LightningBolt,
            MissionMetrics.FeverPowerups => PowerUps.Get(PowerUpType.Fever).Icon,
            MissionMetrics.EagleEyePowerups => PowerUps.Get(PowerUpType.EagleEye).Icon,
            MissionMetrics.DefensePowerups => PowerUps.Get(PowerUpType.Defend).Icon,
            MissionMetrics.CountryCompletes => Icons.Globe,
            MissionMetrics.Cards => GetCardBack(Palette.PlayerBlue),
            MissionMetrics.Powers => LightningBolt,
            MissionMetrics.WholeArenas => OwnLand,
            MissionMetrics.ChestOpens or MissionMetrics.CharacterChests => Icons.Chest(
                ChestType.Coins
            ),
            MissionMetrics.ConsecutiveDays or MissionMetrics.Highscore => Icons.Stopwatch,
            _ => Icons.Cube("#FF7AC3"),
        };

    static Picture OwnLand => Draw("Land", drawing => DrawLand(drawing, Palette.PlayerBlue));

    static Picture StolenLand => Draw("Slice", drawing =>
        {
            DrawLand(drawing, Palette.Danger);
            var slice = Shape.Parse("M 50 46 L 96 20 V 84 Z");
            drawing.Stroke(slice, Colour.White, 12);
            drawing.Fill(slice, Palette.PlayerBlue);
        });

    static Picture Loop => Draw("Loop", drawing =>
        {
            var trail = Shape.Parse("M 30 70 C 4 40 34 6 62 16 C 96 28 92 74 56 78");
            drawing.Stroke(trail, Palette.PlayerBlue.WithAlpha(0.45f), 22);
            drawing.Stroke(trail, Palette.PlayerBlue.Lighter(0.3f), 9);
            DrawCharacterCube(drawing, new(30, 72), Palette.PlayerBlue);
        });

    static Picture OutsideOwnLand => Draw("Outside", drawing =>
        {
            drawing.DrawAt(new(-8, 26), () => DrawLand(drawing, Palette.PlayerBlue), scale: 0.72f);
            drawing.Stroke(Shape.Parse("M 46 50 L 70 30"), Palette.PlayerBlue.WithAlpha(0.45f), 18);
            DrawCharacterCube(drawing, new(74, 28), Palette.PlayerBlue);
        });

    static Picture InsideOpponentLand => Draw("Inside", drawing =>
        {
            DrawLand(drawing, Palette.Danger);
            DrawCharacterCube(drawing, new(50, 48), Palette.PlayerBlue);
        });

    static Picture Tower => Draw("Tower", drawing =>
        {
            drawing.Fill(Shape.Ellipse(50, 82, 42, 14), Palette.PlayerBlue.WithAlpha(0.5f));
            drawing.Fill(Shape.Box(28, 34, 44, 52, 12), Palette.PlayerBlue.Darker(0.3f));
            drawing.Fill(Shape.Box(28, 26, 44, 52, 12), Palette.PlayerBlue);
            drawing.Fill(Shape.Ellipse(50, 28, 30, 14), Palette.PlayerBlue.Darker(0.2f));
            drawing.Fill(Shape.Ellipse(50, 23, 30, 14), Palette.Gold);
        });

    public static Picture GetCardBack(Colour colour) =>
        Draw($"Card {colour.ToHex()}", drawing => drawing.DrawAt(new(18, 4), () =>
            {
                drawing.Fill(Shape.Box(0, 6, 64, 88, 12), colour.Darker(0.4f));
                drawing.Fill(Shape.Box(0, 0, 64, 88, 12), Colour.White);
                drawing.Fill(Shape.Box(6, 6, 52, 76, 8), colour);
                drawing.Fill(Shape.Star(32, 44, 20, 9, 5), Palette.Gold);
            }));

    static Picture Play => Draw("Play", drawing =>
        {
            drawing.Fill(Shape.Circle(50, 54, 43), Palette.Amber.Darker(0.3f));
            drawing.Fill(Shape.Circle(50, 49, 43), Palette.Amber);
            drawing.Fill(Shape.Polygon(new(38, 26), new(74, 49), new(38, 72)), Colour.White);
        });

    static Picture LightningBolt => Draw("Bolt", drawing =>
        {
            var bolt = Shape.Parse("M 58 6 L 20 56 H 45 L 36 94 L 80 40 H 53 Z");
            drawing.Stroke(bolt, "#D98A00", 10);
            drawing.Fill(bolt, Palette.Gold);
        });

    static void DrawLand(DrawingContext drawing, Colour colour)
    {
        var land = Shape.Parse(
            "M 22 24 C 44 4 84 12 90 40 C 98 74 70 86 42 80 C 8 74 0 44 22 24 Z"
        );
        drawing.Fill(land.Transformed(0, 8), colour.Darker(0.3f));
        drawing.Fill(land, colour);
        drawing.DrawInside(land, () =>
        {
            for (var x = 0; x < 130; x += 26)
                drawing.Stroke(
                    Shape.Polygon(new(x, 0), new(x - 30, 100)),
                    Colour.White.WithAlpha(0.2f),
                    9
                );
        });
    }

    static void DrawCharacterCube(DrawingContext drawing, Vector2 position, Colour colour)
    {
        drawing.DrawAt(position - new Vector2(20), () =>
        {
            drawing.Fill(Shape.Box(0, 6, 40, 38, 11), colour.Darker(0.45f));
            drawing.Fill(Shape.Box(0, 0, 40, 36, 11), colour.Lighter(0.15f));
            foreach (var x in (ReadOnlySpan<int>)[13, 27])
            {
                drawing.Fill(Shape.Ellipse(x, 19, 5.5f, 7), Colour.White);
                drawing.Fill(Shape.Ellipse(x + 2, 20, 3, 4), Palette.Ink);
            }
        });
    }

    static Picture Draw(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"Mission {name}", 100, 100, draw);
}
