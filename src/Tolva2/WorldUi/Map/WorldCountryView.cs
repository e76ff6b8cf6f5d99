using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>A country on the map: its colour says whose it is, and markers stand over it.</summary>
public sealed class WorldCountryView : Component
{
    public required WorldV3CountryModel CountryModel { get; init; }

    public WorldV3PlayerModel? Owner { get; private set; }

    /// <summary>Where markers and characters stand.</summary>
    public Vector2 GetCenterPosition() => CountryModel.Position;

    public bool Contains(Vector2 place) => false;

    public void SetOwner(WorldV3PlayerModel? player) => Owner = player;

    /// <summary>A country of a locked continent lies under water; once unlocked it comes up.</summary>
    public Task SetLockedAsContinent(bool isLocked, bool instantly = true) => Task.CompletedTask;

    /// <summary>Marks the country as one to choose; those with a higher index appear later.</summary>
    public void ShowPickIndicator(int index) { }

    public void HidePickIndicator() { }

    /// <summary>Shows who the opponent is that owns the country.</summary>
    public void SetProfilePictureEnabled(bool isEnabled) { }

    public void ShowUpgradeIndicator(
        WorldV3CountryUpgradeModel upgradeModel,
        bool onlyShowFlag = false
    ) { }

    public void SetUpgradeIndicatorVisible(bool isVisible, bool instantly) { }

    public void SetHighlighted(bool isHighlighted) { }

    public void Clear() => Owner = null;
}
