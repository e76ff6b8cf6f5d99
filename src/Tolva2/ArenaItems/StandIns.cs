using Tolva2.Economy;
using Tolva2.Match;

namespace Tolva2.ArenaItems;

[StandIn("the power-ups")]
public sealed class StateBonus;

[StandIn("the power-ups")]
public sealed class PowerupController : IService
{
    public float GetStartingTerritorySize() => 0;

    public void OnServiceInitialize() { }
}

[StandIn("the second chance")]
public sealed class ReviveController : IService
{
    public bool CanOffer => false;

    public void Open(int reviveCount, Player? killer, Action<CurrencyAmount?> answered) =>
        answered(null);

    public void OnServiceInitialize() { }
}
