namespace Tolva2.Configuration;

/// <summary>Settings for an offer after a match: the player can multiply the land won for the country.</summary>
public sealed class PaintMultiplierConfig()
    : OptionalFeatureConfig(isEnabled: false, firstTimeAppearance: 4)
{
    /// <summary>Factors by which the player can multiply the land. A moving needle picks one.</summary>
    [Limits(1)]
    public float[] Multipliers = [1, 2, 3, 2, 1];

    /// <summary>How long the needle that picks a factor takes from one side to the other, in seconds.</summary>
    [Limits(0.1)]
    public float ArrowMoveDuration = 0.88f;

    /// <summary>Share of the country that a match must bring for the offer to appear, from 0 to 1.</summary>
    [Limits(0, 1)]
    public float ShowThreshold = 0.05f;
}
