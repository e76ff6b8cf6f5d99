using Tolva2.Economy;

namespace Tolva2.Ui;

/// <summary>How much of a currency: its icon and a number.</summary>
public sealed class CurrencyLabel : StackPanel, IPriceDisplay
{
    static readonly Colour CantAffordColour = "#FF2727";

    const float OutlineWidthFraction = 0.22f;

    /// <summary>How the number looks on its button, and in red.</summary>
    TextStyle? _affordableStyle;
    TextStyle? _unaffordableStyle;

    public Image Icon { get; internal set; } = null!;

    public Label Label { get; internal set; } = null!;

    public bool IsShowingPrice => _affordableStyle is not null;

    public void Show(CurrencyAmount amount)
    {
        Icon.Picture = UiKit.GetCurrencyIcon(amount);
        if (amount.IsChest())
        {
            Label.Text = "";
            return;
        }
        Span<char> line = stackalloc char[SuperNumber.MaxTextLength];
        var number = SuperNumber.ConvertToSuperNumber(amount.Quantity);
        Label.SetText(line[..number.FormatTo(line, "0.##")]);
    }

    /// <summary>What something costs: red where the player does not have it, and with a white edge, since buttons have any colour.</summary>
    public void ShowPrice(CurrencyAmount price)
    {
        Show(price);
        _affordableStyle ??= Label.Style;
        _unaffordableStyle ??= _affordableStyle with
        {
            Colour = CantAffordColour,
            OutlineColour = Colour.White,
            OutlineWidth = _affordableStyle.Size * OutlineWidthFraction,
            OutlineExtrusion = 0,
        };
        Label.Style = CurrenciesController.CanSpendCurrency(price)
            ? _affordableStyle
            : _unaffordableStyle;
        // The button may have been locked when it showed its first price.
        Object.GetInParents<RaisedButton>(includeInactive: true)?.RestyleLabels();
    }

    /// <summary>It says that the player cannot pay, whatever the button looks like.</summary>
    internal static bool ShowsUnaffordablePrice(Label label) =>
        label.Style.Colour == CantAffordColour;

    /// <summary>A chest has none.</summary>
    internal static string FormatQuantity(CurrencyAmount amount) =>
        amount.IsChest() ? "" : SuperNumber.ConvertToSuperNumber(amount.Quantity).ToLine("0.##");
}
