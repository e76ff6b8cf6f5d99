using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Ui;

/// <summary>Blocks of a podium for the first three places of a leaderboard, and the colours of their medals.</summary>
public static class PodiumPictures
{
    public const float BlockWidth = 240;

    /// <summary>Height of the visible top of a <see cref="PodiumStep"/>.</summary>
    public const float StepDepth = 52;

    static readonly Colour[] Metals = [Palette.Gold, "#B9C4DE", "#E08A3C"];
    static readonly Colour NoMetal = "#7F8BAE";
    static readonly float[] Heights = [110, 80, 56];

    /// <summary>Returns gold, silver or bronze for the first three ranks, and grey for all others.</summary>
    /// <param name="rank">Rank of the player, beginning with 0.</param>
    public static Colour GetMedalColour(int rank) => rank < Metals.Length ? Metals[rank] : NoMetal;

    /// <summary>Creates a block of a podium that stands on the ground. It is seen from above, so its top is visible too.</summary>
    /// <param name="rank">Rank of the player, from 0 to 2.</param>
    public static Image PodiumStep(this UiKit kit, int rank)
    {
        var (metal, height) = (Metals[rank], Heights[rank] + StepDepth);
        var picture = Picture.GetOrMake($"Podium step {rank}", BlockWidth, height, drawing =>
        {
            drawing.Fill(Shape.Box(0, 0, BlockWidth, height, 18), metal, metal.Darker(0.28f));
            drawing.Fill(Shape.Box(0, 0, BlockWidth, StepDepth, 18), metal.Lighter(0.5f));
        });
        var step = new Image($"Step {rank + 1}") { Picture = picture };
        step.SetSize(picture.Size);
        var number = kit.PlainText($"{rank + 1}", TextStyles.On(metal, 56), 100);
        step.Add(number.On(Middle, y: -StepDepth / 2));
        return step;
    }

    /// <summary>Returns a round golden pedestal for a prize.</summary>
    public static Picture PrizePedestal => Picture.GetOrMake("Prize pedestal", 300, 130, drawing =>
        {
            var top = Shape.Ellipse(150, 43, 150, 43);
            drawing.DrawSide(top, thickness: 44, Palette.Gold.Darker(0.35f));
            drawing.Fill(top, Palette.Gold.Lighter(0.5f), Palette.Gold);
        });
}
