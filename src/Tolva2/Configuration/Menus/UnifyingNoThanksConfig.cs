namespace Tolva2.Configuration;

/// <summary>Makes the player wait for a moment before they can decline an offer.</summary>
public sealed class UnifyingNoThanksConfig : OptionalFeatureConfig
{
    public float NoThanksDelay = 0.5f;
}
