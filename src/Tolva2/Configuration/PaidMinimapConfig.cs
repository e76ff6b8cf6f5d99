namespace Tolva2.Configuration;

/// <summary>Whoever wants to see the small map pays for some hours of it.</summary>
public sealed class PaidMinimapConfig() : OptionalFeatureConfig(isEnabled: false)
{
    /// <summary>So many times it costs a short break instead of gems.</summary>
    public int RVUnlocks = 0;

    [Limits(1)]
    public int UnlockTimeInHours = 12;
    public int GemsCost = 20;
}
