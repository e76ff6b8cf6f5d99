namespace Tolva2.Configuration;

/// <summary>Settings for the bonus game: a short round after a victory in which the player collects prizes.</summary>
public sealed class BonusGameConfig : OptionalFeatureConfig, IEconomyFeature
{
    /// <summary>Length of a bonus game in seconds.</summary>
    [Limits(1)]
    public float BonusGameDuration = 6;
    public float BonusGamePickupsMinDistance = 6;

    /// <summary>How often the prize <see cref="Tap01"/> appears, relative to the chances of the other prizes below.</summary>
    public float Tap01SpawnChance = 60;
    public float Tap02SpawnChance = 26;
    public float Tap03SpawnChance = 0;
    public float Tap04SpawnChance = 1;
    public float Tap05SpawnChance = 1;
    public float Tap06SpawnChance = 1;
    public float Tap07SpawnChance = 15;
    public float ClockSpawnChance = 5;

    /// <summary>What the player gets for collecting a coin, as an ID in data/economy.json.</summary>
    public string Tap01 = "co_47";
    public string Tap02 = "ge_31";
    public string Tap03 = "sk_01";
    public string Tap04 = "chest_01";
    public string Tap05 = "chest_02";
    public string Tap06 = "chest_03";
    public string Tap07 = "xp_09";

    /// <summary>How many seconds the player gains by collecting a clock.</summary>
    public float BonusGameAddedTime = 2;

    /// <summary>How often <see cref="Tap01"/> can appear in one bonus game. Below 1, there is no limit.</summary>
    [Limits(-1)]
    public int MaxTap01 = -1;

    [Limits(-1)]
    public int MaxTap02 = -1;

    [Limits(-1)]
    public int MaxTap03 = -1;

    [Limits(-1)]
    public int MaxTap04 = 1;

    [Limits(-1)]
    public int MaxTap05 = 1;

    [Limits(-1)]
    public int MaxTap06 = 1;

    [Limits(-1)]
    public int MaxClockInBonusGame = -1;

    /// <summary>Whether the player can extend a bonus game once by waiting a few seconds.</summary>
    public bool AdditionalTimeWithRVEnabled = true;

    /// <summary>By how many seconds the player can extend a bonus game.</summary>
    [Limits(1)]
    public float AdditionalTimeForRV = 6;

    /// <summary>Whether the offer to extend a bonus game closes after <see cref="AutoNavigateTimeS"/> seconds.</summary>
    public bool IsAutoNavigateEnabled = false;
    public float AutoNavigateTimeS = 5;
    public float KeySpawnChance = 3;

    IEnumerable<string> IEconomyFeature.DebugTapIds =>
        [Tap01, Tap02, Tap03, Tap04, Tap05, Tap06, Tap07];
}
