namespace Tolva2.World;

/// <summary>What the map remembers in single values: the country that is being filled, counters and switches.</summary>
public sealed partial class WorldDataModel : AbstractDataModel<WorldDataModel>
{
    public const string HasUserCompletedWorldKey = "HasUserCompletedWorld";
    public const string CurrentCountryProgressIntKey = "CurrentCountryProgressInt";
    public const string CurrentCountryProgressKey = "CurrentCountryProgress";
    public const string WorldDominationProgressKey = "WorldDominationProgress";
    public const string CurrentCountryCodeKey = "CurrentCountryCode";
    public const string LastFillingCountryCodeKey = "LastFillingCountryCode";
    public const string CurrentCountryGamesStartedKey = "CurrentCountryGamesStarted";
    public const string GamesPlayedSinceLastSimulationStepKey =
        "GamesPlayedSinceLastSimulationStep";
    public const string CurrentMaxOpponentCountDeductionKey = "CurrentMaxOpponentCountDeduction";
    public const string LastClaimDateKey = "LastClaimDate";
    public const string QuestIndexKey = "QuestIndex";
    public const string IsGoldenShieldActiveKey = "IsGoldenShieldActive";
    public const string GoldenShieldActivatedTimeKey = "GoldenShieldActivatedTime";
    public const string AccurateRegionNameKey = "AccurateRegionName";
    public const string CachedMilestonePrizePosition1Key = "CachedMilestonePrizePosition1";
    public const string CachedMilestonePrizePosition2Key = "CachedMilestonePrizePosition2";
    public const string TotalCountriesConqueredCountKey = "TotalCountriesConqueredCount";
    public const string OverrideFillingCountryActiveKey = "OverrideFillingCountryActive";
    public const string OverrideFillingCountryTargetKey = "OverrideFillingCountryTarget";
    public const string WorldCompletedCountKey = "WorldCompletedCount";
    public const string IsFixedOrderExhaustedKey = "IsFixedOrderExhausted";
    public const string FixedOrderCountryHashKey = "FixedOrderCountryHash";
    public const string WasFixedOrderStartedKey = "WasFixedOrderStarted";
    public const string IsFixedOrderEnabledKey = "IsFixedOrderEnabled";

    /// <summary>A country that is filled whole, in percent.</summary>
    public const int FullProgress = 100;

    protected override string KeyPrefix => "WorldV3";

    /// <summary>The player owns every country and plays on.</summary>
    public bool IsInWorldCompletedMode
    {
        get => GetBool(HasUserCompletedWorldKey);
        set => SetBool(HasUserCompletedWorldKey, value);
    }

    /// <summary>How far the country is filled, from 0 to 100.</summary>
    public int CurrentCountryProgressInt
    {
        get
        {
            if (!HasKey(CurrentCountryProgressIntKey))
                MigrateOldProgress();
            return Math.Clamp(GetInt(CurrentCountryProgressIntKey), 0, FullProgress);
        }
        set => SetInt(CurrentCountryProgressIntKey, Math.Clamp(value, 0, FullProgress));
    }

    /// <summary>The share of all countries that the player owns; below 0 until it is first worked out.</summary>
    public float WorldDominationProgress
    {
        get => GetFloat(WorldDominationProgressKey, -1);
        set => SetFloat(WorldDominationProgressKey, Math.Clamp(value, 0, 1));
    }

    /// <summary>The country that is being filled.</summary>
    public string? CurrentCountryCode
    {
        get => GetStringOrNull(CurrentCountryCodeKey);
        set => SetString(CurrentCountryCodeKey, value ?? "");
    }

    /// <summary>The country of the last finished match; none before the first.</summary>
    public string? LastFillingCountryCode
    {
        get => GetStringOrNull(LastFillingCountryCodeKey);
        set => SetString(LastFillingCountryCodeKey, value ?? "");
    }

    public int CurrentCountryGamesStarted
    {
        get => GetInt(CurrentCountryGamesStartedKey);
        set => SetInt(CurrentCountryGamesStartedKey, value);
    }

    public int GamesPlayedSinceLastSimulationStep
    {
        get => GetInt(GamesPlayedSinceLastSimulationStepKey);
        set => SetInt(GamesPlayedSinceLastSimulationStepKey, value);
    }

    /// <summary>How many opponents fewer there are for now.</summary>
    public int CurrentMaxOpponentCountDeduction
    {
        get => GetInt(CurrentMaxOpponentCountDeductionKey);
        set => SetInt(CurrentMaxOpponentCountDeductionKey, value);
    }

    /// <summary>When the player last took what the countries earned; the first question, if never.</summary>
    public DateTimeOffset LastClaimDate
    {
        get
        {
            if (!HasKey(LastClaimDateKey))
                LastClaimDate = GetTime(LastClaimDateKey);
            return GetTime(LastClaimDateKey);
        }
        set => SetTime(LastClaimDateKey, value);
    }

    /// <summary>Counts the quests that were made.</summary>
    public int QuestIndex
    {
        get => GetInt(QuestIndexKey);
        set => SetInt(QuestIndexKey, value);
    }

    public bool IsGoldenShieldActive
    {
        get => GetBool(IsGoldenShieldActiveKey);
        set => SetBool(IsGoldenShieldActiveKey, value);
    }

    public DateTimeOffset GoldenShieldActivatedTime
    {
        get => GetTime(GoldenShieldActivatedTimeKey);
        set => SetTime(GoldenShieldActivatedTimeKey, value);
    }

    public string AccurateRegionName
    {
        get => GetString(AccurateRegionNameKey);
        set => SetString(AccurateRegionNameKey, value);
    }

    public int CachedMilestonePrizePosition1
    {
        get => GetInt(CachedMilestonePrizePosition1Key, -1);
        set => SetInt(CachedMilestonePrizePosition1Key, value);
    }

    public int CachedMilestonePrizePosition2
    {
        get => GetInt(CachedMilestonePrizePosition2Key, -1);
        set => SetInt(CachedMilestonePrizePosition2Key, value);
    }

    public int TotalCountriesConqueredCount
    {
        get => GetInt(TotalCountriesConqueredCountKey);
        set => SetInt(TotalCountriesConqueredCountKey, value);
    }

    /// <summary>A tester has chosen the country that is being filled.</summary>
    public bool IsOverrideFillingCountryActive
    {
        get => GetBool(OverrideFillingCountryActiveKey);
        set => SetBool(OverrideFillingCountryActiveKey, value);
    }

    public string OverrideFillingCountryTarget
    {
        get => GetString(OverrideFillingCountryTargetKey, "US");
        set => SetString(OverrideFillingCountryTargetKey, value);
    }

    public int WorldCompletedCount
    {
        get => GetInt(WorldCompletedCountKey);
        set => SetInt(WorldCompletedCountKey, value);
    }

    public bool IsFixedOrderExhausted
    {
        get => GetBool(IsFixedOrderExhaustedKey);
        set => SetBool(IsFixedOrderExhaustedKey, value);
    }

    public string? FixedOrderCountryHash
    {
        get => GetStringOrNull(FixedOrderCountryHashKey);
        set => SetString(FixedOrderCountryHashKey, value ?? "");
    }

    public bool WasFixedOrderStarted
    {
        get => GetBool(WasFixedOrderStartedKey);
        set => SetBool(WasFixedOrderStartedKey, value);
    }

    public bool IsFixedOrderEnabled
    {
        get => GetBool(IsFixedOrderEnabledKey);
        set => SetBool(IsFixedOrderEnabledKey, value);
    }

    /// <summary>Older saves hold the progress as a share of 1.</summary>
    static void MigrateOldProgress() =>
        SetInt(
            CurrentCountryProgressIntKey,
            Maths.Round(GetFloat(CurrentCountryProgressKey) * FullProgress)
        );

    static string? GetStringOrNull(string name) => HasKey(name) ? GetString(name) : null;

    /// <summary>A damaged one may lie beyond the calendar.</summary>
    static DateTimeOffset GetTime(string name) =>
        DateTimeOffset.FromUnixTimeSeconds(
            Math.Clamp(
                GetLong(name, new DateTimeOffset(Clock.UtcNow).ToUnixTimeSeconds()),
                DateTimeOffset.MinValue.ToUnixTimeSeconds(),
                DateTimeOffset.MaxValue.ToUnixTimeSeconds()
            )
        );

    static void SetTime(string name, DateTimeOffset time) =>
        SetLong(name, time.ToUnixTimeSeconds());
}
