namespace Tolva2.Configuration;

/// <summary>The rules of every match.</summary>
public sealed class GameplayConfig : FeatureConfig, IEconomyFeature
{
    [Limits(0.1, 100)]
    public float ZoneStartRadius = 3;

    [Limits(0.1, 100)]
    public float StartBiggerZoneStartRadius = 11.86f;

    /// <summary>How far the player's start keeps away from others.</summary>
    public float SafeZoneRadius = 0;

    /// <summary>At most 30 frames a second, instead of as many as the screen shows.</summary>
    public bool CapFPS = false;

    /// <summary>Slow frames are cut into physics steps of 20 ms, instead of 35.</summary>
    public bool SmoothTimestep = true;

    /// <summary>The same outside of matches only.</summary>
    public bool UICapFPS = false;
    public float PlayerBaseSpeed = 10;
    public float BotBaseSpeed = 10;

    /// <summary>For each wagon of the train.</summary>
    public float PlayerSpeedIncrementPerKill = 0.5f;
    public float MaximumPlayerSpeed = 2147483648;
    public string KillTap = "co_02";

    /// <summary>Paid for each percent of the arena.</summary>
    public string ZoneCreationTap = "co_02";
    public bool SpawnBotsFirstLaunch = true;
    public bool SpawnBotsPostFirstLaunch = true;
    public bool PauseBotsDuringRevive = false;
    public bool PauseBotsDuringBreaktime = true;
    public bool PauseBotsAfterGame = false;

    /// <summary>The five rules above hold from this count on.</summary>
    public int DisabledBotsFTA = 0;

    /// <summary>What is counted: 1 conquered countries, 2 sessions, else matches.</summary>
    public int DisabledBotsFTAType = 0;

    IEnumerable<string> IEconomyFeature.DebugTapIds => [KillTap, ZoneCreationTap];
}
