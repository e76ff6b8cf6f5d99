using static Tolva2.Ui.Placing;

namespace Tolva2.Ui;

/// <summary>What the first three of a race stand on, and what they wear.</summary>
public static class Podium
{
    public const float BlockWidth = 240;
    public const float MedalSize = 88;

    static readonly Colour[] Metals = ["#FFC928", "#B9C4DE", "#E08A3C"];
    static readonly Colour NoMetal = "#7F8BAE";
    static readonly float[] Heights = [110, 80, 56];

    /// <summary>Gold, silver, bronze, or grey for whoever stands beside it.</summary>
    /// <param name="place">From 0 on.</param>
    public static Colour MetalOf(int place) => place < Metals.Length ? Metals[place] : NoMetal;

    /// <param name="place">From 0 on.</param>
    public static Image PodiumBlock(this Kit kit, int place)
    {
        var metal = Metals[place];
        var block = kit.Icon(ControlPictures.Panel(metal, 24), Heights[place]);
        block.SetSize(new(BlockWidth, Heights[place]));
        block.Add(kit.PlainText($"{place + 1}", TextStyles.On(metal, 46), 100).On(Middle, y: 6));
        return block;
    }

    /// <summary>The place is written on it, a little above its middle.</summary>
    /// <param name="place">From 0 on.</param>
    public static Picture Medal(int place) =>
        Picture.Of($"Medal {place}", MedalSize, MedalSize, drawing =>
        {
            var metal = Metals[place];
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
