using Tolva2.Economy;

namespace Tolva2.Ui;

/// <summary>How much of a currency: its icon and a number.</summary>
public sealed class Amount : Stack
{
    static readonly Colour CantAffordColour = "#FF2727";

    public Image Icon { get; internal set; } = null!;

    public Label Label { get; internal set; } = null!;

    public void Show(CurrencyAmount amount)
    {
        Icon.Picture = Kit.IconOf(amount);
        Label.Text = NumberOf(amount);
    }

    /// <summary>What something costs: red where the player does not have it.</summary>
    public void ShowPrice(CurrencyAmount price)
    {
        Show(price);
        Label.ReadsTags = true;
        if (!CurrenciesController.CanSpendCurrency(price))
            Label.Text = $"<color={CantAffordColour.ToHex()}>{Label.Text}</color>";
    }

    /// <summary>A chest has none.</summary>
    internal static string NumberOf(CurrencyAmount amount) =>
        amount.IsChest() ? "" : SuperNumber.ConvertToSuperNumber(amount.Quantity).ToLine("0.##");
}
