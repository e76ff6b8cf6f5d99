using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// Backgrounds of prize icons, which look like a part of the progress bar: white, golden once the prize is reached, or with a
/// rainbow for a bonus game.
/// </summary>
static class PrizeIconBackgrounds
{
    const float Size = 86;
    const float Radius = 36;
    const float RimWidth = 6;
    const float WhiteRimWidth = 3;

    static readonly Vector2 Middle = new(Size / 2, Size / 2);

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

    public static Picture GetBackground(GameplayMilestonesPrize prize) =>
        prize.IsBonusGame ? RainbowBackground
        : prize.IsPowerup && FeatureManager.Configuration.ReskinnedPopups.IsEnabled
            ? GetPowerUpBackground(prize)
        : prize.Reached ? ReachedBackground
        : UnreachedBackground;

    /// <summary>Returns a background in the power-up's colour. Only the newer look of the game has such backgrounds.</summary>
    static Picture GetPowerUpBackground(GameplayMilestonesPrize prize)
    {
        var colour = PowerUps.Find(prize.PowerupName!)?.Color ?? Palette.PlayerBlue;
        return MakeBackground(prize.PowerupName!, colour.Lighter(0.7f));
    }

    static Picture UnreachedBackground => MakeBackground("Waiting", Colour.White);

    static Picture ReachedBackground => MakeBackground("Reached", "#FFE68A");

    static Picture RainbowBackground =>
        Picture.GetOrMake("Prize Mark Rainbow", Size, Size, drawing =>
        {
            DrawDiscWithTip(drawing);
            for (var i = 0; i < Rainbow.Length; i++)
                drawing.Fill(GetRainbowSlice(i), Rainbow[i]);
            drawing.Fill(Shape.Circle(Middle.X, Middle.Y, Radius - RimWidth - 5), Colour.White);
        });

    static Picture DrawCheckMark(string name, Colour colour) =>
        Picture.GetOrMake($"Prize Check {name}", 100, 100, drawing =>
        {
            var check = Shape.Parse("M 22 54 L 42 74 L 78 30");
            drawing.Stroke(check, Palette.Ink, 40);
            drawing.Stroke(check, colour, 20);
        });

    static Picture MakeBackground(string name, Colour face) =>
        Picture.GetOrMake($"Prize Mark {name}", Size, Size, drawing =>
        {
            DrawDiscWithTip(drawing);
            drawing.Fill(Shape.Circle(Middle.X, Middle.Y, Radius - RimWidth), face);
        });

    /// <summary>
    /// Draws a dark disc with a tip that reaches up into the progress bar. Both merge with the bar's dark frame. The white rim
    /// continues that of the bar.
    /// </summary>
    static void DrawDiscWithTip(DrawingContext drawing)
    {
        var tip = Shape.Polygon(new(Middle.X - 16, 16), new(Middle.X, 1), new(Middle.X + 16, 16));
        drawing.Fill(
            Shape.Circle(Middle.X, Middle.Y + WhiteRimWidth, Radius + WhiteRimWidth),
            Colour.White
        );
        drawing.Fill(Shape.Circle(Middle.X, Middle.Y, Radius).With(tip), Palette.Ink);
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
        return slice.Intersect(Shape.Circle(Middle.X, Middle.Y, Radius - RimWidth));
    }
}
