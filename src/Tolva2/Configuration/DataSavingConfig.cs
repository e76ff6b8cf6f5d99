namespace Tolva2.Configuration;

/// <summary>How often the state is saved outside of this machine.</summary>
[NotFollowedYet]
public sealed class DataSavingConfig() : SwitchConfig(isEnabled: false)
{
    public int WriteToCloudCooldownSeconds = 15;

    /// <summary>-1 saves only when something happened.</summary>
    [Limits(-1)]
    public int PeriodicSaveCooldownSeconds = 5;

    [Limits(1)]
    public int AuthTimeoutSeconds = 5;
}
