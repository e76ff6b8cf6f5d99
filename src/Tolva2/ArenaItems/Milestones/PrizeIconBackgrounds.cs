using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// Backgrounds of prize icons: white, with a golden rim once the prize is reached, golden when it is won for good, or a rainbow for
/// a bonus game.
/// </summary>
static class PrizeIconBackgrounds
{
    const float Size = 86;
    const float Radius = 36;
    const float RimWidth = 7;

    static readonly Vector2 Middle = new(Size / 2, 46);

    static readonly Colour[] Rainbow =
    [
        "#FF5B6E",
        "#FFB020",
        "#FFD84A",
        "#22C08A",
        "#3D9BFF",
        "#A65BFF",
    ];

    /// <summary>White check mark for a prize that the player has reached but can still lose.</summary>
    public static Picture ReachedCheckMark => DrawCheckMark("Reached", Colour.White);

    /// <summary>Green check mark for a prize that is won for good. It lies on a golden background.</summary>
    public static Picture WonCheckMark => DrawCheckMark("Won", Palette.Green);

    public static Picture GetBackground(GameplayMilestonesPrize prize, bool isWon) =>
        prize.IsBonusGame ? RainbowBackground
        : prize.IsPowerup && FeatureManager.Configuration.ReskinnedPopups.IsEnabled
            ? GetPowerUpBackground(prize)
        : isWon ? WonBackground
        : prize.Reached ? ReachedBackground
        : UnreachedBackground;

    /// <summary>Returns a background in the power-up's colour. Only the newer look of the game has such backgrounds.</summary>
    static Picture GetPowerUpBackground(GameplayMilestonesPrize prize)
    {
        var colour = PowerUps.Find(prize.PowerupName!)?.Color ?? Palette.PlayerBlue;
        return MakeBackground(prize.PowerupName!, Colour.White, colour, colour.Darker(0.3f));
    }

    static Picture UnreachedBackground =>
        MakeBackground("Waiting", Colour.White, "#DFE6F3", "#B9C4DE");

    static Picture ReachedBackground =>
        MakeBackground("Reached", Colour.White, Palette.Gold, "#B26A00");

    static Picture WonBackground => MakeBackground("Won", "#FFE68A", Palette.Gold, "#B26A00");

    static Picture RainbowBackground =>
        Picture.GetOrMake("Prize Mark Rainbow", Size, Size, drawing =>
        {
            DrawDiscWithTip(drawing, Colour.White, "#8A5AD8");
            for (var i = 0; i < Rainbow.Length; i++)
                drawing.Fill(GetRainbowSlice(i), Rainbow[i]);
            drawing.Fill(Shape.Circle(Middle.X, Middle.Y, Radius - RimWidth - 2), Colour.White);
        });

    static Picture DrawCheckMark(string name, Colour colour) =>
        Picture.GetOrMake($"Prize Check {name}", 100, 100, drawing =>
        {
            var check = Shape.Parse("M 22 54 L 42 74 L 78 30");
            drawing.Stroke(check, Palette.Ink, 40);
            drawing.Stroke(check, colour, 20);
        });

    static Picture MakeBackground(string name, Colour face, Colour rim, Colour side) =>
        Picture.GetOrMake($"Prize Mark {name}", Size, Size, drawing =>
        {
            DrawDiscWithTip(drawing, rim, side);
            drawing.Fill(Shape.Circle(Middle.X, Middle.Y, Radius - RimWidth / 2), face);
        });

    /// <summary>Draws a thick disc with a tip that points up at the progress bar.</summary>
    static void DrawDiscWithTip(DrawingContext drawing, Colour colour, Colour side)
    {
        var tip = Shape.Polygon(new(Middle.X - 14, 18), new(Middle.X, 2), new(Middle.X + 14, 18));
        var body = Shape.Circle(Middle.X, Middle.Y - 3, Radius).With(tip);
        drawing.DrawShadow(body, Palette.Ink.WithAlpha(0.3f), 5, 5);
        drawing.Fill(body.Transformed(0, 6), side);
        drawing.Fill(body.Transformed(0, 2), colour);
    }

    static Shape GetRainbowSlice(int index)
    {
        var from = MathF.Tau * index / Rainbow.Length;
        var to = MathF.Tau * (index + 1) / Rainbow.Length;
        var far = Radius * 2;
        var slice = Shape.Polygon(
            Middle,
            Middle + far * new Vector2(MathF.Cos(from), MathF.Sin(from)),
            Middle + far * new Vector2(MathF.Cos(to), MathF.Sin(to))
        );
        return slice.Intersect(Shape.Circle(Middle.X, Middle.Y, Radius));
    }
}
