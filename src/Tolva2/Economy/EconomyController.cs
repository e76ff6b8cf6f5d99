namespace Tolva2.Economy;

/// <summary>Says what an identifier is worth.</summary>
[StandIn("the economy")]
public sealed class EconomyController : IService
{
    public CurrencyAmount GetTap(string currencyAmountId) => new(Currency.CO, 2);

    public void OnServiceInitialize() { }
}
