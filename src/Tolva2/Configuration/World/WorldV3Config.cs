namespace Tolva2.Configuration;

/// <summary>Settings for the world map: opponents, shields, quests and earnings.</summary>
[UnusedSettings(nameof(IsEnabled), Reason = "the world map is always on")]
public sealed class WorldV3Config : OptionalFeatureConfig, IEconomyFeature
{
    /// <summary>How much of a country a bucket of paint fills, from 0 to 1. The player can get one after a match.</summary>
    [Limits(0, 1)]
    public float PaintbucketFillAmount = 0.15f;

    /// <summary>Number of matches after which the opponents attack again.</summary>
    [Limits(1)]
    public int StepSimulationPerGamesCount = 9;

    /// <summary>How many countries the player can lose each time the opponents attack.</summary>
    public int UserMaxLoseCountriesCountPerStep = 1;
    public int OpponentStartCount = 6;
    public int UserShieldsLostPerAttackAttempt = 1;
    public int UserShieldReplenishDurationHours = 3;
    public int OpponentAttackCountPerPool = 1;
    public int MinimumUserCountriesBeforeQuestsEnabled = 1;
    public int QuestDurationMinutes = 15;
    public int QuestIntervalHours = 6;

    /// <summary>An opponent with this many countries loses some of them, and a new opponent appears there.</summary>
    public int OpponentCountriesToBreakOff = 15;

    /// <summary>How many countries an opponent with <see cref="OpponentCountriesToBreakOff"/> countries loses.</summary>
    public int LoseCountriesWhenBreakingOff = 5;
    public int LevelEndPaintBucketFirstTimeAppearance = 4;

    /// <summary>Number of matches from one bucket of paint to the next. 0 offers one after each match.</summary>
    public int LevelEndPaintbucketShowInterval = 0;

    /// <summary>Whether each defeated opponent is replaced. Otherwise, new ones appear only when all are defeated.</summary>
    public bool IsRespawnOpponentsEnabled = true;
    public bool OfflineEarnings = true;

    /// <summary>Whether all players start in the USA. Otherwise, they start in their own country.</summary>
    public bool AlwaysStartInUsa = true;
    public string WorldEarningsTap = "co_46";
    public string CountryUpgradeSink = "ge_24";

    /// <summary>Whether the player chooses only among neighbouring countries if there are at least three of them.</summary>
    public bool FixChoosableCountriesOrder = false;

    IEnumerable<string> IEconomyFeature.DebugTapIds => [WorldEarningsTap];

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [CountryUpgradeSink];
}
