using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Ui;

/// <summary>Pictures for the first three places of a leaderboard: blocks of a podium, and medals.</summary>
public static class PodiumPictures
{
    public const float BlockWidth = 240;
    public const float MedalSize = 88;

    static readonly Colour[] Metals = ["#FFC928", "#B9C4DE", "#E08A3C"];
    static readonly Colour NoMetal = "#7F8BAE";
    static readonly float[] Heights = [110, 80, 56];

    /// <summary>Returns gold, silver or bronze for the first three ranks, and grey for all others.</summary>
    /// <param name="rank">Rank of the player, beginning with 0.</param>
    public static Colour GetMedalColour(int rank) => rank < Metals.Length ? Metals[rank] : NoMetal;

    /// <summary>Creates a podium block with the number of the rank on it.</summary>
    /// <param name="rank">Rank of the player, from 0 to 2.</param>
    public static Image PodiumBlock(this UiKit kit, int rank)
    {
        var metal = Metals[rank];
        var block = kit.Icon(ControlPictures.Panel(metal, 24), Heights[rank]);
        block.SetSize(new(BlockWidth, Heights[rank]));
        block.Add(kit.PlainText($"{rank + 1}", TextStyles.On(metal, 46), 100).On(Middle, y: 6));
        return block;
    }

    /// <summary>Returns a medal without a number. Callers write the rank on it, a little above the middle.</summary>
    /// <param name="rank">Rank of the player, from 0 to 2.</param>
    public static Picture GetMedalPicture(int rank) =>
        Picture.GetOrMake($"Medal {rank}", MedalSize, MedalSize, drawing =>
        {
            var metal = Metals[rank];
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
