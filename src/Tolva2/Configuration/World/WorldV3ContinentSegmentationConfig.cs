namespace Tolva2.Configuration;

/// <summary>Unlocks the continents of the world map one after the other.</summary>
[UnusedSettings(nameof(IsEnabled), Reason = "continents are always unlocked one after the other")]
public sealed class WorldV3ContinentSegmentationConfig : OptionalFeatureConfig
{
    /// <summary>Share of the unlocked countries that the player must own to unlock the next continent, from 0 to 1.</summary>
    [Limits(0, 1)]
    public float CountriesToOwnRequirementPercentage = 0.75f;
}
