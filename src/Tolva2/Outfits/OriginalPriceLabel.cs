using Tolva2.Ui;

namespace Tolva2.Outfits;

/// <summary>Shows the price before a discount, struck through.</summary>
sealed class OriginalPriceLabel : StackPanel
{
    const float Slant = 8;

    readonly Label _number;

    public OriginalPriceLabel(UiKit kit, TextStyle style)
        : base("FormerPrice")
    {
        Add(_number = kit.PlainText("", style));
        var line = kit.Icon(ControlPictures.RoundedBox(Palette.Danger, 3), 8);
        line.IgnoresLayout = true;
        Add(line);
        line.Anchors = (new(0, 0.5f), new(1, 0.5f));
        line.SetSize(new(0, 8));
        line.Object.LocalDegreesAboutZ = Slant;
    }

    public void Show(int quantity) =>
        _number.Text = SuperNumber.ConvertToSuperNumber(quantity).ToLine("0.##");
}
