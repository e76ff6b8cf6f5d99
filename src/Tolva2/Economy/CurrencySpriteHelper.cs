using Tolva2.Chests;
using Tolva2.Sdk;

namespace Tolva2.Economy;

/// <summary>Currencies in texts: their icons, their names, their colours and their sums.</summary>
public static class CurrencySpriteHelper
{
    /// <summary>The icon, as texts write it. Each chest has its own.</summary>
    public static string GetSpriteTagFor(
        Currency currency,
        int quantity = 0,
        bool useNewGemIcon = false
    ) =>
        currency switch
        {
            Currency.CO_Multiplier => GetSpriteTagFor(Currency.CO),
            Currency.CHEST => $"<sprite name=CHEST_{quantity}>",
            Currency.GE when useNewGemIcon => "<sprite name=GE_CP>",
            _ => $"<sprite name={currency}>",
        };

    public static string FormatCurrency(CurrencyAmount amount) =>
        FormatCurrency(amount.Currency, amount.Quantity);

    /// <summary>The sum and the icon; for a chest the icon alone.</summary>
    public static string FormatCurrency(
        Currency currency,
        int quantity,
        bool formatQuantity = false,
        bool useNewGemIcon = false
    )
    {
        var icon = GetSpriteTagFor(currency, quantity, useNewGemIcon);
        if (currency == Currency.CHEST)
            return icon;
        var sum = formatQuantity ? quantity.FormatCurrency() : $"{quantity}";
        return useNewGemIcon ? sum + icon : $"{sum} {icon}";
    }

    public static string GetTranslation(Currency currency) =>
        currency switch
        {
            Currency.CO => Text("Coins"),
            Currency.GE => Text("Gems"),
            Currency.SK => Text("Skipits"),
            Currency.FREE => Text("Free"),
            Currency.CHEST => Text("Chest"),
            _ when new CurrencyAmount(currency, 1).IsSkin() => Text("NewSkin"),
            _ => "",
        };

    public static string GetTranslation(ChestType chest) =>
        chest switch
        {
            ChestType.Coins => Text("CoinsChest"),
            ChestType.Gems => Text("GemsChest"),
            ChestType.Skin => Text("SkinChest"),
            _ => "",
        };

    /// <summary>Of a sum on its own ground.</summary>
    public static Colour GetTextColorForCurrency(Currency currency) =>
        currency switch
        {
            Currency.CO or Currency.CO_Multiplier => new(1, 1, 0.5f),
            Currency.GE => new(1, 0.7f, 1),
            Currency.SK => new(0.7f, 1, 1),
            _ => Colour.White,
        };

    static string Text(string term) => LocalizationManager.GetTranslation(term);
}
