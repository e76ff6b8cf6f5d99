namespace Tolva2.Ui;

/// <summary>Something that can be had or worn, in a frame of the colour of its rarity.</summary>
public sealed class ItemCard : PressButton
{
    /// <summary>How wide and high the picture is.</summary>
    public const float ItemSize = 120;

    const float Corner = 30;

    /// <summary>What is shown in the frame.</summary>
    public Image Item { get; internal set; } = null!;

    /// <summary>The words below it: a name, a price, or what it takes to get it.</summary>
    public Label Label { get; internal set; } = null!;

    /// <summary>What stands in the frame has its size already.</summary>
    protected override void Arrange() { }

    protected override Picture Look =>
        Surface.Frame(IsPressed ? Colour.Darker(0.14f) : ShownColour, Corner);
}
