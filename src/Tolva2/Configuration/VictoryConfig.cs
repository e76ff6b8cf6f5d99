namespace Tolva2.Configuration;

public sealed class VictoryConfig : FeatureConfig
{
    /// <summary>The share of the arena that wins a match.</summary>
    [Limits(1, 100)]
    public float VictoryPercentage = 98.5f;
}
