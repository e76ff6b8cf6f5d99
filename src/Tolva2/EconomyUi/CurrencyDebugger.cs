using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.EconomyUi;

/// <summary>Lets testers add currencies to their wallet in the debug menu.</summary>
public sealed class CurrencyDebugger : IService, IDebuggable
{
    const int DefaultAmount = 100;

    static readonly (string Name, Currency Currency)[] DebugCurrencies =
    [
        ("Coins", Currency.CO),
        ("Gems", Currency.GE),
        ("SkipIts", Currency.SK),
        ("XP", Currency.XP),
    ];

    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Currencies", order: -97);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        foreach (var (name, currency) in DebugCurrencies)
        {
            group.LabelField($"{name}: ", () => $"{CurrenciesController.GetCurrency(currency)}");
            group.NumberField($"Add {name}", DefaultAmount, amount =>
                AddCurrency(currency, amount)
            );
        }
    }

    static void AddCurrency(Currency currency, int amount) =>
        CurrenciesController.AddCurrency(
            currency,
            amount,
            Placement.debug,
            hudOptions: currency == Currency.XP
                ? CurrencyHudOptions.NoAnimation
                : CurrencyHudOptions.NumberAnimationOnly
        );
}
