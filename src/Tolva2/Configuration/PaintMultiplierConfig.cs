namespace Tolva2.Configuration;

/// <summary>A gauge at the level end that multiplies what was painted.</summary>
public sealed class PaintMultiplierConfig()
    : OptionalFeatureConfig(isEnabled: false, firstTimeAppearance: 4)
{
    [Limits(1)]
    public float[] Multipliers = [1, 2, 3, 2, 1];

    /// <summary>Seconds for one sweep of the needle.</summary>
    [Limits(0.1)]
    public float ArrowMoveDuration = 0.88f;

    /// <summary>Offered from this share of the arena on, where 1 is all of it.</summary>
    [Limits(0, 1)]
    public float ShowThreshold = 0.05f;
}
