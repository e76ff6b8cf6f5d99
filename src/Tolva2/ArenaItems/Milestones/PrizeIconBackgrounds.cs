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
    const float TipY = 1;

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

    public static Picture GetBackground(GameplayMilestonesPrize prize) =>
        prize.IsBonusGame ? RainbowBackground
        : prize.IsPowerup && FeatureManager.Configuration.ReskinnedPopups.IsEnabled
            ? GetPowerUpBackground(prize)
        : prize.Reached ? MakeBackground("Reached", "#FFE68A")
        : MakeBackground("Waiting", Colour.White);

    /// <summary>Returns a background in the power-up's colour. Only the newer look of the game has such backgrounds.</summary>
    static Picture GetPowerUpBackground(GameplayMilestonesPrize prize)
    {
        var colour = PowerUps.Find(prize.PowerupName!)?.Color ?? Palette.PlayerBlue;
        return MakeBackground(prize.PowerupName!, colour.Lighter(0.7f));
    }

    static Picture RainbowBackground =>
        Picture.GetOrMake("Prize Mark Rainbow", Size, Size, drawing =>
        {
            DrawDiscWithTip(drawing);
            for (var i = 0; i < Rainbow.Length; i++)
                drawing.Fill(GetRainbowSlice(i), Rainbow[i]);
            drawing.Fill(Shape.Circle(Middle.X, Middle.Y, Radius - RimWidth - 5), Colour.White);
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
        // The sides of the tip touch the disc without a corner if they are tangents.
        var nearness = Radius / (Middle.Y - TipY);
        var (width, height) = (MathF.Sqrt(1 - nearness * nearness) * Radius, nearness * Radius);
        var tip = Shape.Polygon(
            Middle + new Vector2(-width, -height),
            new(Middle.X, TipY),
            Middle + new Vector2(width, -height)
        );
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
