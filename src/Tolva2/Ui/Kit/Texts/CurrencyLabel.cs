using Tolva2.Economy;

namespace Tolva2.Ui;

/// <summary>An icon and a number that show an amount of a currency, for example a price.</summary>
public sealed class CurrencyLabel : StackPanel, IPriceDisplay
{
    /// <summary>The price that is shown, or null if the label shows another amount, such as a prize.</summary>
    CurrencyAmount? _price;

    internal CurrencyLabel(UiKit kit, float size, CurrencyAmount amount)
        : base("Amount")
    {
        (IsHorizontal, Spacing) = (true, size * 0.3f);
        Add(Icon = kit.Icon(Icons.Coin, size * 1.4f));
        Add(Label = kit.PlainText("", TextStyles.Strong with { Size = size }));
        Show(amount);
    }

    public Image Icon { get; }

    public Label Label { get; }

    /// <summary>Whether a price on a button is red while the player cannot pay it.</summary>
    public bool TurnsRedIfTooExpensive { get; set; }

    public bool IsShowingPrice => _price is not null;

    public void Show(CurrencyAmount amount)
    {
        _price = null;
        Icon.Picture = UiKit.GetCurrencyIcon(amount);
        if (amount.IsChest())
        {
            Label.Text = "";
            return;
        }
        Span<char> text = stackalloc char[SuperNumber.MaxTextLength];
        var number = SuperNumber.ConvertToSuperNumber(amount.Quantity);
        Label.SetText(text[..number.FormatTo(text, "0.##")]);
    }

    /// <summary>
    /// Shows a price. If the label is on a button, the button gets the colour for the currency, or becomes a pale plate if the player
    /// cannot pay.
    /// </summary>
    public void ShowPrice(CurrencyAmount price)
    {
        Show(price);
        _price = price;
        UpdateAffordability(price);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        CurrenciesController.OnCurrencyChanged += OnWalletChanged;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_price is { } price)
            UpdateAffordability(price);
    }

    protected override void OnDestroyed()
    {
        CurrenciesController.OnCurrencyChanged -= OnWalletChanged;
        base.OnDestroyed();
    }

    /// <summary>
    /// Updates the price after the player has received something. After a purchase it stays as it is, because the button that was
    /// just clicked should not turn pale while its popup closes.
    /// </summary>
    void OnWalletChanged(CurrencyChange change)
    {
        if (IsActiveAndEnabled && change.Amount > 0 && _price is { } price)
            UpdateAffordability(price);
    }

    void UpdateAffordability(CurrencyAmount price)
    {
        var canPay = price.IsRV() || CurrenciesController.CanSpendCurrency(price);
        if (Object.GetInParents<RaisedButton>(includeInactive: true) is not { } button)
            return;
        var colour = UiKit.GetPriceColour(price.Currency);
        if (button.Colour != colour)
            button.Colour = colour;
        button.IsTooExpensive = !canPay;
    }

    /// <summary>Returns the quantity as a short text, such as 12.5K, or an empty text for a chest.</summary>
    internal static string FormatQuantity(CurrencyAmount amount) =>
        amount.IsChest() ? "" : SuperNumber.ConvertToSuperNumber(amount.Quantity).ToLine("0.##");
}
