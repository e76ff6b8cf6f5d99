namespace Tolva2.Ui;

/// <summary>Some words on a plain round body that is as wide as they are.</summary>
public sealed class PillLabel : StackPanel
{
    public Label Label { get; internal set; } = null!;

    internal Image BackgroundImage { get; set; } = null!;

    public void SetColour(Colour colour) =>
        BackgroundImage.Picture = ControlPictures.RoundedBox(colour, Height / 2);
}
