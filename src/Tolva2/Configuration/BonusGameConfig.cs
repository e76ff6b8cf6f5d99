namespace Tolva2.Configuration;

/// <summary>A short round full of prizes, after a victory.</summary>
public sealed class BonusGameConfig : OptionalFeatureConfig, IEconomyFeature
{
    /// <summary>In seconds.</summary>
    [Limits(1)]
    public float BonusGameDuration = 6;
    public float BonusGamePickupsMinDistance = 6;

    /// <summary>How often each prize below is drawn, against all others.</summary>
    public float Tap01SpawnChance = 60;
    public float Tap02SpawnChance = 26;
    public float Tap03SpawnChance = 0;
    public float Tap04SpawnChance = 1;
    public float Tap05SpawnChance = 1;
    public float Tap06SpawnChance = 1;
    public float Tap07SpawnChance = 15;
    public float ClockSpawnChance = 5;
    public string Tap01 = "co_47";
    public string Tap02 = "ge_31";
    public string Tap03 = "sk_01";
    public string Tap04 = "chest_01";
    public string Tap05 = "chest_02";
    public string Tap06 = "chest_03";
    public string Tap07 = "xp_09";

    /// <summary>Seconds for each clock.</summary>
    public float BonusGameAddedTime = 2;

    /// <summary>The most in one round, like the next ones; below 1 there is no limit.</summary>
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

    /// <summary>Offers more time, once, for a short break.</summary>
    public bool AdditionalTimeWithRVEnabled = true;

    [Limits(1)]
    public float AdditionalTimeForRV = 6;

    /// <summary>Declines by itself after these seconds.</summary>
    public bool IsAutoNavigateEnabled = false;
    public float AutoNavigateTimeS = 5;
    public float KeySpawnChance = 3;

    IEnumerable<string> IEconomyFeature.DebugTapIds =>
        [Tap01, Tap02, Tap03, Tap04, Tap05, Tap06, Tap07];
}
