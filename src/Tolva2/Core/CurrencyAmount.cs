namespace Tolva2.Core;

/// <summary>A reward or a price. The quantity of a chest says which chest it is.</summary>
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

    /// <summary>The price is a short break.</summary>
    public bool IsRV() => Currency == Currency.RV;

    public bool IsNormalCurrency() => Currency is Currency.CO or Currency.GE or Currency.SK;

    /// <summary>The icon, as texts write it.</summary>
    public string GetSpriteString() => $"<sprite name={Currency}>";

    public override string ToString() => $"{Quantity}{GetSpriteString()}";

    public static CurrencyAmount operator *(CurrencyAmount amount, int factor) =>
        amount with
        {
            Quantity = amount.Quantity * factor,
        };

    /// <summary>What is left over of a coin counts as a whole one from its half on. A chest stays what it is.</summary>
    public static CurrencyAmount operator *(CurrencyAmount amount, float factor) =>
        amount.IsChest()
            ? amount
            : amount with
            {
                Quantity = (int)
                    MathF.Round(amount.Quantity * factor, MidpointRounding.AwayFromZero),
            };
}
