namespace Tolva2.World;

/// <summary>Events of the world map whose senders and subscribers belong to different scenes.</summary>
public sealed class WorldEventBus : IService
{
    /// <summary>Raised when the player has upgraded a country.</summary>
    public event Action<WorldV3CountryUpgradeModel>? CountryUpgradeChanged;

    /// <summary>Raised when the map has shown a continent that was just unlocked, or when the player has skipped that.</summary>
    public event Action? ContinentShown;

    public void FireCountryUpgradeChanged(WorldV3CountryUpgradeModel upgradeModel) =>
        Safely.Raise(CountryUpgradeChanged, upgradeModel);

    public void FireContinentShown() => Safely.Raise(ContinentShown);
}
