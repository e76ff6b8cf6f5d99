namespace Tolva2.Configuration;

/// <summary>Bots come the faster, the more of the arena the player has. Between the three points, the values glide.</summary>
[NotFollowedYet]
public sealed class BotSpawnPerProgressConfig() : SwitchConfig(isEnabled: false)
{
    [Limits(0, 100)]
    public float BotSpawnRateStartPercent = 0;

    /// <summary>The chance that an attempt brings a bot.</summary>
    [Limits(0, 1)]
    public float BotSpawnRateStartValue = 0.3f;

    [Limits(0, 100)]
    public float BotSpawnRateMidPercent = 50;

    [Limits(0, 1)]
    public float BotSpawnRateMidValue = 0.5f;

    [Limits(0, 100)]
    public float BotSpawnRateEndPercent = 100;

    [Limits(0, 1)]
    public float BotSpawnRateEndValue = 0.7f;

    [Limits(0, 100)]
    public float BotSpawnIntervalStartPercent = 0;

    /// <summary>Seconds between two attempts.</summary>
    public float BotSpawnIntervalStartValue = 5;

    [Limits(0, 100)]
    public float BotSpawnIntervalMidPercent = 50;
    public float BotSpawnIntervalMidValue = 3;

    [Limits(0, 100)]
    public float BotSpawnIntervalEndPercent = 100;
    public float BotSpawnIntervalEndValue = 1;
}
