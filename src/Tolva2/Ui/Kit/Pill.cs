namespace Tolva2.Ui;

/// <summary>Some words on a plain round body that is as wide as they are.</summary>
public sealed class Pill : StackPanel
{
    public Label Label { get; internal set; } = null!;

    internal Image Body { get; set; } = null!;

    public void SetColour(Colour colour) => Body.Picture = Surface.Box(colour, Height / 2);
}
