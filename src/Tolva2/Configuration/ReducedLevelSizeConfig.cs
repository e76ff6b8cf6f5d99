namespace Tolva2.Configuration;

/// <summary>How large a country is as an arena: all alike, or between the two bounds by its own size.</summary>
public sealed class ReducedLevelSizeConfig : OptionalFeatureConfig
{
    public bool UniformScale = false;

    [Limits(0.05, 10)]
    public float UniformMultiplier = 0.4f;

    [Limits(0.05, 10)]
    public float RangeMultiplierMin = 0.25f;

    [Limits(0.05, 10)]
    public float RangeMultiplierMax = 1.25f;
}
