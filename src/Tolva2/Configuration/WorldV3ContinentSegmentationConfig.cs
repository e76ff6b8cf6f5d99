namespace Tolva2.Configuration;

/// <summary>Continents open one after another.</summary>
public sealed class WorldV3ContinentSegmentationConfig : OptionalFeatureConfig
{
    /// <summary>The share of the open countries that opens the next continent, where 1 is all of them.</summary>
    [Limits(0, 1)]
    public float CountriesToOwnRequirementPercentage = 0.75f;
}
