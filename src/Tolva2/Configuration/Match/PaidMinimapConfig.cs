namespace Tolva2.Configuration;

/// <summary>Locks the minimap until the player pays for it. It then stays unlocked for some hours.</summary>
public sealed class PaidMinimapConfig() : OptionalFeatureConfig(isEnabled: false)
{
    /// <summary>How many times the player can unlock the minimap by waiting a few seconds. After that, it costs gems.</summary>
    public int RVUnlocks = 0;

    [Limits(1)]
    public int UnlockTimeInHours = 12;
    public int GemsCost = 20;
}
