using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Ui;

/// <summary>Pictures for the first three places of a leaderboard: blocks of a podium, and medals.</summary>
public static class PodiumPictures
{
    public const float BlockWidth = 240;
    public const float MedalSize = 88;

    /// <summary>Height of the visible top of a <see cref="PodiumStep"/>.</summary>
    public const float StepDepth = 52;

    static readonly Colour[] Metals = ["#FFC928", "#B9C4DE", "#E08A3C"];
    static readonly Colour NoMetal = "#7F8BAE";
    static readonly float[] Heights = [110, 80, 56];

    /// <summary>Returns gold, silver or bronze for the first three ranks, and grey for all others.</summary>
    /// <param name="rank">Rank of the player, beginning with 0.</param>
    public static Colour GetMedalColour(int rank) => rank < Metals.Length ? Metals[rank] : NoMetal;

    /// <summary>Creates a block of a podium that stands on the ground. It is seen from above, so its top is visible too.</summary>
    /// <param name="rank">Rank of the player, from 0 to 2.</param>
    public static Image PodiumStep(this UiKit kit, int rank)
    {
        var metal = Metals[rank];
        var height = Heights[rank] + StepDepth;
        var picture = Picture.GetOrMake(
            $"Podium step {rank}",
            BlockWidth,
            height,
            drawing => DrawStep(drawing, metal),
            overhang: 40
        );
        var step = new Image($"Step {rank + 1}") { Picture = picture };
        step.SetSize(picture.Size);
        var number = kit.PlainText($"{rank + 1}", TextStyles.On(metal, 56), 100);
        step.Add(number.On(Middle, y: 4 - StepDepth / 2));
        return step;
    }

    static void DrawStep(DrawingContext drawing, Colour metal)
    {
        const float taper = 20;
        var (width, height) = (drawing.Width, drawing.Height);
        var front = Shape.Parse(
            $"M 0 {StepDepth} H {width} V {height - 18} Q {width} {height} {width - 18} {height} "
                + $"H 18 Q 0 {height} 0 {height - 18} Z"
        );
        var top = Shape.Parse(
            $"M 0 {StepDepth} L {taper - 4} 10 Q {taper} 0 {taper + 12} 0 H {width - taper - 12} "
                + $"Q {width - taper} 0 {width - taper + 4} 10 L {width} {StepDepth} Z"
        );
        drawing.DrawShadow(front, Palette.Ink.WithAlpha(0.45f), 12, 14);
        drawing.Fill(front, metal.Lighter(0.1f), metal.Darker(0.28f));
        drawing.DrawInside(front, () =>
        {
            drawing.Fill(Shape.Box(0, height - 14, width, 14), metal.Darker(0.42f));
            drawing.Fill(
                Shape.Polygon(new(30, 0), new(74, 0), new(34, height), new(-10, height)),
                Colour.White.WithAlpha(0.25f)
            );
        });
        drawing.Fill(top, metal.Lighter(0.35f), metal.Lighter(0.65f));
        drawing.Fill(Shape.Box(0, StepDepth - 3, width, 7), Colour.White.WithAlpha(0.85f));
    }

    /// <summary>Returns a round golden pedestal for a prize.</summary>
    public static Picture PrizePedestal =>
        Picture.GetOrMake(
            "Prize pedestal",
            300,
            130,
            drawing =>
            {
                const float thickness = 44;
                var top = Shape.Ellipse(150, 43, 150, 43);
                drawing.DrawShadow(
                    top.Transformed(0, thickness),
                    Palette.Ink.WithAlpha(0.5f),
                    14,
                    10
                );
                drawing.DrawSide(top, thickness, Palette.Gold.Darker(0.35f));
                drawing.Fill(top, Palette.Gold.Lighter(0.5f), Palette.Gold);
                drawing.Fill(
                    Shape.Ellipse(150, 43, 118, 31),
                    Colour.White,
                    Palette.Gold.Lighter(0.7f)
                );
            },
            overhang: 40
        );

    /// <summary>Returns a medal without a number. Callers can write the rank on it, a little above the middle.</summary>
    /// <param name="rank">Rank of the player, beginning with 0.</param>
    public static Picture GetMedalPicture(int rank) =>
        Picture.GetOrMake($"Medal {GetMedalColour(rank).ToHex()}", MedalSize, MedalSize, drawing =>
        {
            var metal = GetMedalColour(rank);
            drawing.Fill(
                Shape.Polygon(new(20, 50), new(40, 56), new(30, 86), new(24, 76), new(12, 80)),
                Palette.PlayerBlue
            );
            drawing.Fill(
                Shape.Polygon(new(68, 50), new(48, 56), new(58, 86), new(64, 76), new(76, 80)),
                Palette.PlayerBlue
            );
            drawing.Fill(Shape.Circle(44, 36, 35), Colour.White);
            drawing.Fill(Shape.Circle(44, 36, 31), metal.Darker(0.2f));
            drawing.Fill(Shape.Circle(44, 36, 26), metal.Lighter(0.45f), metal);
        });
}
