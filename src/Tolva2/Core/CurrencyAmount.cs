namespace Tolva2.Core;

/// <summary>A reward or a price. For a chest, the quantity is the number of its <see cref="ChestType"/>.</summary>
public readonly record struct CurrencyAmount(Currency Currency, int Quantity)
{
    public ChestType ChestType => (ChestType)Quantity;

    public bool IsSkin() =>
        Currency
            is Currency.SKIN_COMMON_TOKEN
                or Currency.SKIN_RARE_TOKEN
                or Currency.SKIN_SPECIAL_TOKEN
                or Currency.SKIN_EPIC_TOKEN;

    public bool IsChest() => Currency == Currency.CHEST;

    /// <summary>Whether the player waits a few seconds instead of paying.</summary>
    public bool IsRV() => Currency == Currency.RV;

    public bool IsNormalCurrency() => Currency is Currency.CO or Currency.GE or Currency.SK;

    /// <summary>Returns the markup that shows the icon of the currency in a text.</summary>
    public string GetSpriteString() => $"<sprite name={Currency}>";

    public override string ToString() => $"{Quantity}{GetSpriteString()}";

    public static CurrencyAmount operator *(CurrencyAmount amount, int factor) =>
        amount with
        {
            Quantity = amount.Quantity * factor,
        };

    /// <summary>Multiplies the quantity and rounds it to a whole number. A chest remains the same chest.</summary>
    public static CurrencyAmount operator *(CurrencyAmount amount, float factor) =>
        amount.IsChest()
            ? amount
            : amount with
            {
                Quantity = (int)
                    MathF.Round(amount.Quantity * factor, MidpointRounding.AwayFromZero),
            };
}
