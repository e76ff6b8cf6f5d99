namespace Tolva2.Configuration;

/// <summary>Whether and how often progress is also saved in an account on a game server.</summary>
public sealed class DataSavingConfig() : OptionalFeatureConfig(isEnabled: false)
{
    public int WriteToCloudCooldownSeconds = 15;

    /// <summary>Seconds between regular saves. With 0 or -1, only certain events cause a save, such as a match.</summary>
    [Limits(-1)]
    public int PeriodicSaveCooldownSeconds = 5;

    /// <summary>How long to wait for the server when the game starts, and for each response after that, in seconds.</summary>
    [Limits(1)]
    public int AuthTimeoutSeconds = 5;

    /// <summary>The game servers, one for each type. Players use the one of type Prod.</summary>
    public List<GameServerAddress> Servers = [];
}
