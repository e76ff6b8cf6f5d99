using Tolva2.Ui;

namespace Tolva2.Outfits;

/// <summary>Shows the price before a discount at the end of a button, small and struck through.</summary>
sealed class OriginalPriceLabel : StackPanel
{
    readonly Label _number;

    public OriginalPriceLabel(UiKit kit, RaisedButton button)
        : base("FormerPrice")
    {
        button.Add(this.On(new(1, 0.5f), -72, 6));
        Add(_number = kit.PlainText("", TextStyles.BodyText));
        var line = Add(new Image("Line") { IgnoresLayout = true });
        line.Picture = ControlPictures.RoundedBox(Palette.Ink, 2);
        line.Anchors = (new(0, 0.5f), new(1, 0.5f));
        line.SetSize(new(8, 3));
    }

    public void Show(int quantity) =>
        _number.Text = SuperNumber.ConvertToSuperNumber(quantity).ToLine("0.##");
}
