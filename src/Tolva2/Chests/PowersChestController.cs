using Tolva2.Economy;

namespace Tolva2.Chests;

/// <summary>Fills the chests with cards of characters.</summary>
[StandIn("the chests of characters")]
public sealed class PowersChestController : IService
{
    /// <summary>What a player gets who cannot have such a chest yet.</summary>
    public CurrencyAmount GetChestFallbackCurrency(ChestType type) => new(Currency.CO, 0);
}
