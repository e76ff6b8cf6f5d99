using Tolva2.Debugging;
using Tolva2.Economy;

namespace Tolva2.EconomyUi;

/// <summary>Replaces the player's balances when testers switch to sample progress.</summary>
public sealed class CurrencySaveStateController : IService, ISaveStateDelegate
{
    static readonly Currency[] SavedCurrencies = [Currency.CO, Currency.GE, Currency.SK];

    public void OnServiceInitialize() =>
        ServiceController
            .Get<SaveStateController>()
            .AddDelegate(nameof(CurrencySaveStateController), this);

    public void ApplySaveState(SaveStateIds id)
    {
        long[] balances = id switch
        {
            SaveStateIds.Onboarded => [2649, 39, 0],
            SaveStateIds.MediumProgression => [7084, 78, 0],
            SaveStateIds.AdvancedProgression => [16130, 93, 0],
            SaveStateIds.CompletedProgression => [11520, 201, 2],
            SaveStateIds.CompletedWithGoldenShield => [14740, 46, 5],
            _ => [0, 0, 0],
        };
        foreach (var (currency, balance) in SavedCurrencies.Zip(balances))
            CurrenciesController.SetCurrency(currency, balance);
    }

    public IEnumerable<KeyValuePair<string, object>> BuildCurrentSaveState() =>
        SavedCurrencies.Select(currency =>
            KeyValuePair.Create<string, object>(
                $"{currency}",
                CurrenciesController.GetCurrency(currency)
            )
        );

    public void ResetToValue(IReadOnlyDictionary<string, object> state)
    {
        foreach (var currency in SavedCurrencies)
            if (state.TryGetValue($"{currency}", out var balance))
                CurrenciesController.SetCurrency(currency, Convert.ToInt64(balance));
    }
}
