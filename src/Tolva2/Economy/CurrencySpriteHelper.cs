using Tolva2.Sdk;

namespace Tolva2.Economy;

/// <summary>Returns the names of currencies.</summary>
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

    static string Translate(string translationKey) =>
        LocalizationManager.GetTranslation(translationKey);
}
