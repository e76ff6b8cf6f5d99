namespace Tolva2.Ui;

/// <summary>A text on a coloured pill. The pill is as wide as the text needs.</summary>
public sealed class PillLabel : StackPanel
{
    public Label Label { get; internal set; } = null!;

    internal Image BackgroundImage { get; set; } = null!;

    public void SetColour(Colour colour) =>
        BackgroundImage.Picture = ControlPictures.RoundedBox(colour, Height / 2);
}
