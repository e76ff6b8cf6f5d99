namespace Tolva2.Configuration;

/// <summary>How large the arena of a country is. All multipliers refer to the area of the country's outline.</summary>
[UnusedSettings(nameof(IsEnabled), Reason = "the other settings always apply")]
public sealed class ReducedLevelSizeConfig : OptionalFeatureConfig
{
    /// <summary>
    /// Whether all countries use <see cref="UniformMultiplier"/>. Otherwise, the multiplier grows with the size of the country
    /// from <see cref="RangeMultiplierMin"/> to <see cref="RangeMultiplierMax"/>.
    /// </summary>
    public bool UniformScale = false;

    [Limits(0.05, 10)]
    public float UniformMultiplier = 0.4f;

    [Limits(0.05, 10)]
    public float RangeMultiplierMin = 0.25f;

    [Limits(0.05, 10)]
    public float RangeMultiplierMax = 1.25f;
}
