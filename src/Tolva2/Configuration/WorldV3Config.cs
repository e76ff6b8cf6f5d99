namespace Tolva2.Configuration;

/// <summary>The rules of the map: opponents, shields, quests and earnings.</summary>
public sealed class WorldV3Config : OptionalFeatureConfig, IEconomyFeature
{
    /// <summary>The share of a country, where 1 is all of it.</summary>
    [Limits(0, 1)]
    public float PaintbucketFillAmount = 0.15f;

    [Limits(1)]
    public int StepSimulationPerGamesCount = 9;
    public int UserMaxLoseCountriesCountPerStep = 1;
    public int OpponentStartCount = 6;
    public int UserShieldsLostPerAttackAttempt = 1;
    public int UserShieldReplenishDurationHours = 3;
    public int OpponentAttackCountPerPool = 1;
    public int MinimumUserCountriesBeforeQuestsEnabled = 1;
    public int QuestDurationMinutes = 15;
    public int QuestIntervalHours = 6;

    /// <summary>An opponent with so many countries falls apart.</summary>
    public int OpponentCountriesToBreakOff = 15;
    public int LoseCountriesWhenBreakingOff = 5;
    public int LevelEndPaintBucketFirstTimeAppearance = 4;

    /// <summary>Matches between two offers; 0 offers it each time.</summary>
    public int LevelEndPaintbucketShowInterval = 0;
    public bool IsRespawnOpponentsEnabled = true;
    public bool OfflineEarnings = true;

    /// <summary>Otherwise the first country is the one where the player lives.</summary>
    public bool AlwaysStartInUsa = true;
    public string WorldEarningsTap = "co_46";
    public string CountryUpgradeSink = "ge_24";
    public bool FixChoosableCountriesOrder = false;

    IEnumerable<string> IEconomyFeature.DebugTapIds => [WorldEarningsTap];

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [CountryUpgradeSink];
}
