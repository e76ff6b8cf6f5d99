namespace Tolva2.World;

/// <summary>
/// Stored values of the world map, such as the current country and how much of it is filled. The owners of the countries are
/// stored in <see cref="WorldV3StateModel"/>.
/// </summary>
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

    /// <summary>Progress of a country that is completely filled, in percent.</summary>
    public const int FullProgress = 100;

    protected override string KeyPrefix => "WorldV3";

    /// <summary>Whether the player has conquered the whole world. This ends when opponents have taken a country back.</summary>
    public bool IsInWorldCompletedMode
    {
        get => GetBool(HasUserCompletedWorldKey);
        set => SetBool(HasUserCompletedWorldKey, value);
    }

    /// <summary>How much of the current country is filled, from 0 to 100 percent.</summary>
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

    /// <summary>Number of the player's countries as a fraction of all countries, or -1 if it was never calculated.</summary>
    public float WorldDominationProgress
    {
        get => GetFloat(WorldDominationProgressKey, -1);
        set => SetFloat(WorldDominationProgressKey, Math.Clamp(value, 0, 1));
    }

    /// <summary>Code of the current country, which the player fills match by match. Null if there is none.</summary>
    public string? CurrentCountryCode
    {
        get => GetStringOrNull(CurrentCountryCodeKey);
        set => SetString(CurrentCountryCodeKey, value ?? "");
    }

    /// <summary>Code of the country of the last finished match, or null before the first one.</summary>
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

    /// <summary>How many opponents are missing for now, because the player has conquered the whole world.</summary>
    public int CurrentMaxOpponentCountDeduction
    {
        get => GetInt(CurrentMaxOpponentCountDeductionKey);
        set => SetInt(CurrentMaxOpponentCountDeductionKey, value);
    }

    /// <summary>
    /// When the player last collected the earnings of the countries. If they never did, this is the time at which the property
    /// was first read.
    /// </summary>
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

    /// <summary>Number of quests that have been created. It decides which task the next quest has.</summary>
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

    /// <summary>Whether <see cref="OverrideFillingCountryTarget"/>, chosen by a tester, replaces the current country.</summary>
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

    /// <summary>Converts the progress of an older save, a fraction from 0 to 1, to percent.</summary>
    static void MigrateOldProgress() =>
        SetInt(
            CurrentCountryProgressIntKey,
            Maths.Round(GetFloat(CurrentCountryProgressKey) * FullProgress)
        );

    static string? GetStringOrNull(string name) => HasKey(name) ? GetString(name) : null;

    /// <summary>
    /// Returns a stored time, or the current time if there is none. A damaged value may be out of range, so it is moved to the
    /// nearest valid time.
    /// </summary>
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
