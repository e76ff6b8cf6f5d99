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
    const float TipStep = 6;
    const float MaxTipX = 42;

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

    /// <summary>Returns the background of a prize icon.</summary>
    /// <param name="tipOffset">How far its tip is to the right of its middle, as a fraction of its width.</param>
    public static Picture GetBackground(GameplayMilestonesPrize prize, float tipOffset)
    {
        // Few different offsets, because each has a picture of its own.
        var tipX = Math.Clamp(MathF.Round(tipOffset * Size / TipStep) * TipStep, -MaxTipX, MaxTipX);
        return prize.IsBonusGame ? MakeRainbowBackground(tipX)
            : prize.IsPowerup && FeatureManager.Configuration.ReskinnedPopups.IsEnabled
                ? GetPowerUpBackground(prize, tipX)
            : prize.Reached ? MakeBackground("Reached", "#FFE68A", tipX)
            : MakeBackground("Waiting", Colour.White, tipX);
    }

    /// <summary>Returns a background in the power-up's colour. Only the newer look of the game has such backgrounds.</summary>
    static Picture GetPowerUpBackground(GameplayMilestonesPrize prize, float tipX)
    {
        var colour = PowerUps.Find(prize.PowerupName!)?.Color ?? Palette.PlayerBlue;
        return MakeBackground(prize.PowerupName!, colour.Lighter(0.7f), tipX);
    }

    static Picture MakeRainbowBackground(float tipX) =>
        Picture.GetOrMake($"Prize Mark Rainbow {tipX}", Size, Size, drawing =>
        {
            DrawDiscWithTip(drawing, tipX);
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

    static Picture MakeBackground(string name, Colour face, float tipX) =>
        Picture.GetOrMake($"Prize Mark {name} {tipX}", Size, Size, drawing =>
        {
            DrawDiscWithTip(drawing, tipX);
            drawing.Fill(Shape.Circle(Middle.X, Middle.Y, Radius - RimWidth), face);
        });

    /// <summary>
    /// Draws a dark disc with a tip that reaches up into the progress bar. Both merge with the bar's dark frame. The white rim
    /// continues that of the bar.
    /// </summary>
    /// <param name="tipX">How far the tip is to the right of the middle.</param>
    static void DrawDiscWithTip(DrawingContext drawing, float tipX)
    {
        var end = new Vector2(Middle.X + tipX, 1);
        var direction = Vector2.Normalize(end - Middle);
        // The sides of the tip touch the disc without a corner if they are tangents.
        var nearness = Radius / Vector2.Distance(end, Middle);
        var side = new Vector2(-direction.Y, direction.X) * MathF.Sqrt(1 - nearness * nearness);
        var tip = Shape.Polygon(
            Middle + Radius * (direction * nearness + side),
            end,
            Middle + Radius * (direction * nearness - side)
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
