namespace Tolva2.Configuration;

/// <summary>Without it, an offer can be declined at once.</summary>
public sealed class UnifyingNoThanksConfig : OptionalFeatureConfig
{
    /// <summary>Seconds until an offer can be declined.</summary>
    public float NoThanksDelay = 0.5f;
}
