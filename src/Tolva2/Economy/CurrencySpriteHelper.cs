using Tolva2.Sdk;

namespace Tolva2.Economy;

/// <summary>Returns the names and text colours of currencies.</summary>
public static class CurrencySpriteHelper
{
    public static string GetTranslation(Currency currency) =>
        currency switch
        {
            Currency.CO => Translate("Coins"),
            Currency.GE => Translate("Gems"),
            Currency.SK => Translate("Skipits"),
            Currency.FREE => Translate("Free"),
            Currency.CHEST => Translate("Chest"),
            _ when new CurrencyAmount(currency, 1).IsSkin() => Translate("NewSkin"),
            _ => "",
        };

    public static Colour GetTextColorForCurrency(Currency currency) =>
        currency switch
        {
            Currency.CO or Currency.CO_Multiplier => new(1, 1, 0.5f),
            Currency.GE => new(1, 0.7f, 1),
            Currency.SK => new(0.7f, 1, 1),
            _ => Colour.White,
        };

    static string Translate(string translationKey) =>
        LocalizationManager.GetTranslation(translationKey);
}
