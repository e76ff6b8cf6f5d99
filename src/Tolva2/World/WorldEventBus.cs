namespace Tolva2.World;

/// <summary>What happens in the world, for services that live in different scenes.</summary>
public sealed class WorldEventBus : IService
{
    /// <summary>The upgrade of a country has another level or state.</summary>
    public event Action<WorldV3CountryUpgradeModel>? CountryUpgradeChanged;

    public void FireCountryUpgradeChanged(WorldV3CountryUpgradeModel upgradeModel) =>
        Safely.Raise(CountryUpgradeChanged, upgradeModel);
}
