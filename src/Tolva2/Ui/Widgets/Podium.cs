using static Tolva2.Ui.Placing;

namespace Tolva2.Ui;

/// <summary>What the first three of a race stand on.</summary>
public static class Podium
{
    public const float BlockWidth = 240;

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
        var block = kit.Icon(Surface.Panel(metal, 24), Heights[place]);
        block.SetSize(new(BlockWidth, Heights[place]));
        block.Add(kit.Plain($"{place + 1}", Lettering.On(metal, 46), 100).On(Middle, y: 6));
        return block;
    }
}
