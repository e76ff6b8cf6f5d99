namespace Tolva2.Configuration;

/// <summary>How often there is a key for the chest room in the arena.</summary>
public sealed class KeySpawnLogicConfig() : OptionalFeatureConfig(firstTimeAppearance: 3)
{
    /// <summary>How many matches without a key follow each match with a key.</summary>
    public float GameIntervalNextKey = 0;
}
