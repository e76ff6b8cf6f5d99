/*
 * Stores a balance once, then times a thousand reads of it and a thousand price lookups for each
 * of two sink ids.
 */
using Tolva2.Economy;

namespace Tolva2.Bench;

/// <summary>Measures how long it takes to read balances and prices.</summary>
static class EconomyBenchmarks
{
    /// <summary>
    /// Has to agree with the 1,000 in the printed names, which are written out by hand.
    /// </summary>
    const int Calls = 1000;

    public static void RunAll()
    {
        Preferences.Set("Currency.CO", "123456");
        var economy = new EconomyController();
        Bench.Measure("1,000 balances", () =>
        {
            for (var i = 0; i < Calls; i++)
                CurrenciesController.GetCurrency(Currency.CO);
        });
        Bench.Measure("1,000 prices", () =>
        {
            for (var i = 0; i < Calls; i++)
                economy.GetSink("co_13");
        });
        Bench.Measure("1,000 prices by formula", () =>
        {
            for (var i = 0; i < Calls; i++)
                economy.GetSink("co_37");
        });
        Preferences.Close();
    }
}
