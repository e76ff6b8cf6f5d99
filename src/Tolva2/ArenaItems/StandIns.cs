namespace Tolva2.ArenaItems;

[StandIn("the power-ups")]
public sealed class StateBonus;

[StandIn("the power-ups")]
public sealed class PowerupController : IService
{
    public float GetStartingTerritorySize() => 0;

    public void OnServiceInitialize() { }
}
