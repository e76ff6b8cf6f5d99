using Tolva2.Ui;

namespace Tolva2.Outfits;

/// <summary>Shows the price before a discount, small and struck through.</summary>
sealed class OriginalPriceLabel : StackPanel
{
    readonly Label _number;

    public OriginalPriceLabel(UiKit kit)
        : base("FormerPrice")
    {
        Add(_number = kit.PlainText("", TextStyles.PlainOn(Palette.Green, 32)));
        var line = Add(new Image("Line") { IgnoresLayout = true });
        line.Picture = ControlPictures.RoundedBox(Palette.Ink, 2);
        line.Anchors = (new(0, 0.5f), new(1, 0.5f));
        line.SetSize(new(0, 4));
    }

    public void Show(int quantity) =>
        _number.Text = SuperNumber.ConvertToSuperNumber(quantity).ToLine("0.##");
}
