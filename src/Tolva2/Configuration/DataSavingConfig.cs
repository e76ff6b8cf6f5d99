namespace Tolva2.Configuration;

/// <summary>Whether and how often progress is also saved in an account on a game server.</summary>
public sealed class DataSavingConfig() : OptionalFeatureConfig(isEnabled: false)
{
    public int WriteToCloudCooldownSeconds = 15;

    /// <summary>-1 saves only when something happened.</summary>
    [Limits(-1)]
    public int PeriodicSaveCooldownSeconds = 5;

    /// <summary>How long the game waits for the server, when it starts and for each answer.</summary>
    [Limits(1)]
    public int AuthTimeoutSeconds = 5;

    /// <summary>One for each type; players are led to "Prod".</summary>
    public List<GameServerAddress> Servers = [];
}
