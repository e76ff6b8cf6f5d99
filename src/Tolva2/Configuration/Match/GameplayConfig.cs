namespace Tolva2.Configuration;

/// <summary>Settings for all matches, such as speed, start land, coins and bots.</summary>
public sealed class GameplayConfig : FeatureConfig, IEconomyFeature
{
    /// <summary>Radius of the land with which characters start, in world units.</summary>
    [Limits(0.1, 100)]
    public float ZoneStartRadius = 3;

    /// <summary>Radius of the player's land after accepting the offer to start with more land, in world units.</summary>
    [Limits(0.1, 100)]
    public float StartBiggerZoneStartRadius = 11.86f;

    /// <summary>
    /// Bots this close to the player's start land are killed to make room, in world units. With 0, no bot is killed: the player
    /// starts in a free place.
    /// </summary>
    public float SafeZoneRadius = 0;

    /// <summary>Whether the game always runs at no more than 30 frames per second.</summary>
    public bool CapFPS = false;

    /// <summary>Whether a physics step lasts at most 20 ms, instead of 35 ms. This matters only if frames take longer.</summary>
    public bool SmoothTimestep = true;

    /// <summary>Whether the game runs at no more than 30 frames per second while no match is running.</summary>
    public bool UICapFPS = false;
    public float PlayerBaseSpeed = 10;
    public float BotBaseSpeed = 10;

    /// <summary>How much faster a character becomes with each kill, in world units per second.</summary>
    public float PlayerSpeedIncrementPerKill = 0.5f;
    public float MaximumPlayerSpeed = 2147483648;

    /// <summary>Coins for each kill, as an ID in data/economy.json.</summary>
    public string KillTap = "co_02";

    /// <summary>Coins for each percent of the arena that the player wins, as an ID in data/economy.json.</summary>
    public string ZoneCreationTap = "co_02";
    public bool SpawnBotsFirstLaunch = true;
    public bool SpawnBotsPostFirstLaunch = true;
    public bool PauseBotsDuringRevive = false;
    public bool PauseBotsDuringBreaktime = true;
    public bool PauseBotsAfterGame = false;

    /// <summary>How much the player must have played before the settings that begin with SpawnBots and PauseBots apply.</summary>
    public int DisabledBotsFTA = 0;

    /// <summary>What <see cref="DisabledBotsFTA"/> counts: 1 conquered countries, 2 sessions, otherwise matches.</summary>
    public int DisabledBotsFTAType = 0;

    IEnumerable<string> IEconomyFeature.DebugTapIds => [KillTap, ZoneCreationTap];
}
