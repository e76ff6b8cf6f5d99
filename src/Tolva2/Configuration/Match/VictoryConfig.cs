namespace Tolva2.Configuration;

public sealed class VictoryConfig : FeatureConfig
{
    /// <summary>Share of the arena that the player must own to win a match, in percent.</summary>
    [Limits(1, 100)]
    public float VictoryPercentage = 98.5f;
}
