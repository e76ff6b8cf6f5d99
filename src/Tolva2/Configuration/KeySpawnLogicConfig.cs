namespace Tolva2.Configuration;

/// <summary>How often keys lie in the arena.</summary>
public sealed class KeySpawnLogicConfig() : OptionalFeatureConfig(firstTimeAppearance: 3)
{
    /// <summary>Matches without a key between two with one.</summary>
    public float GameIntervalNextKey = 0;
}
