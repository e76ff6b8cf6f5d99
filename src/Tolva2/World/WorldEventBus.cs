namespace Tolva2.World;

/// <summary>What happens in the world, for services that live in different scenes.</summary>
public sealed class WorldEventBus : IService
{
    /// <summary>The upgrade of a country has another level or state.</summary>
    public event Action<WorldV3CountryUpgradeModel>? CountryUpgradeChanged;

    /// <summary>The continent that a conquest unlocked has come up before the player, or he passed over that.</summary>
    public event Action? ContinentShown;

    public void FireCountryUpgradeChanged(WorldV3CountryUpgradeModel upgradeModel) =>
        Safely.Raise(CountryUpgradeChanged, upgradeModel);

    public void FireContinentShown() => Safely.Raise(ContinentShown);
}
