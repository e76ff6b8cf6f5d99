namespace Tolva2.Economy;

/// <summary>The wallet.</summary>
[StandIn("the wallet")]
public static class CurrenciesController
{
    public static long GetCurrency(Currency type) => 0;

    public static void AddCurrency(Currency type, long qty, Sdk.Placement placement) { }
}
