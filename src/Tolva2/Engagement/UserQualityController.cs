using Newtonsoft.Json;
using Tolva2.Sdk;

namespace Tolva2.Engagement;

/// <summary>What was reported to analytics about a new player. It is saved, so that nothing is reported twice.</summary>
public sealed class UserQualityDataModel : AbstractDataModel<UserQualityDataModel>
{
    protected override string KeyPrefix => "UserQuality";

    /// <summary>Whether reports about this player have ended. They never start again.</summary>
    public bool DisableAnalytics
    {
        get => GetBool("DisableAnalytics");
        set => SetBool("DisableAnalytics", value);
    }

    public bool IsAllAnalyticsSent
    {
        get => GetBool("IsAllAnalyticsSent");
        set => SetBool("IsAllAnalyticsSent", value);
    }

    public int TotalAdImpressionCount
    {
        get => GetInt("TotalAdImpressionCount");
        set => SetInt("TotalAdImpressionCount", value);
    }

    /// <summary>The highest activity tier that was reported for each tracked day. -1 or a missing day means none.</summary>
    public Dictionary<int, int> DayTierSent
    {
        get
        {
            var text = GetString("UserQuality.DayTierSent", "{}");
            if (Json.TryParse<SentTiersByDay>(text, out var stored))
                return stored.Days.Zip(stored.Tiers).DistinctBy(sent => sent.First).ToDictionary();
            Log.Error(
                $"The saved list of reported activity tiers is damaged and is cleared: '{text}'"
            );
            SetString("UserQuality.DayTierSent", "{}");
            return [];
        }
        set =>
            SetString(
                "UserQuality.DayTierSent",
                Json.Serialize(
                    new SentTiersByDay { Days = [.. value.Keys], Tiers = [.. value.Values] }
                )
            );
    }

    sealed class SentTiersByDay
    {
        [JsonProperty("keys")]
        public int[] Days { get; init; } = [];

        [JsonProperty("values")]
        public int[] Tiers { get; init; } = [];
    }
}

/// <summary>
/// Reports to analytics how active a new player is in the first days. Tiers depend on the number of sessions, the time played,
/// and how often the player waited for a reward.
/// </summary>
public sealed class UserQualityController : IService, IDisposable
{
    static readonly ZandorHalvex.AnalyticsProvider[] Analytics =
    [
        ZandorHalvex.AnalyticsProvider.ExternalAnalytics,
        ZandorHalvex.AnalyticsProvider.ZandorAnalytics,
    ];

    UserQualityParameters _parameters = new();

    public bool IsActive { get; private set; }

    static UserQualityDataModel Data => UserQualityDataModel.Instance;

    public void OnServiceInitialize()
    {
        var feature = FeatureManager.Configuration.UserQuality;
        if (!feature.IsEnabled || Data.DisableAnalytics || Data.IsAllAnalyticsSent)
            return;
        _parameters = Json.Parse<UserQualityParameters>(feature.Config.ParametersJson)!;
        if (!_parameters.HasMatchingListLengths)
        {
            Log.Error(
                $"{nameof(UserQualityConfig)} must list every tier for every tracked day. Player activity is not reported"
            );
            return;
        }
        IsActive = true;
        ServiceController.Get<PlaytimeController>().PlaytimeUpdated += OnPlaytimeUpdated;
        TrySendEvents(AnalyticsHelper.GetSessionCount(), _parameters.SessionCountDaysQualityTiers);
    }

    public void Dispose() =>
        ServiceController.TryGet<PlaytimeController>()?.PlaytimeUpdated -= OnPlaytimeUpdated;

    /// <summary>Counts an ad. The game has none, but waiting for a reward counts as one.</summary>
    public void IncreaseAdImpressions()
    {
        if (IsActive)
            TrySendEvents(++Data.TotalAdImpressionCount, _parameters.AdImpressionsDaysQualityTiers);
    }

    void OnPlaytimeUpdated(long seconds) =>
        TrySendEvents(seconds, _parameters.PlaytimeDaysQualityTiers);

    /// <summary>Reports the activity tiers that the player has newly reached, for the current day and for later ones.</summary>
    /// <param name="value">The number of sessions, the seconds played, or the number of rewards for waiting.</param>
    /// <param name="minValuesByDay">For each tracked day, the value that each tier requires, or 0 if there is none.</param>
    void TrySendEvents(float value, float[][] minValuesByDay)
    {
        if (!IsActive || AnalyticsHelper.GetFirstAppLaunchDate() is not { } firstLaunch)
            return;
        var days = (Clock.UtcNow - firstLaunch).TotalDays;
        if (days >= _parameters.TrackDays[^1])
        {
            ForceDisableTracking(isAllAnalyticsSent: false);
            return;
        }
        var sent = Data.DayTierSent;
        var hasNews = false;
        foreach (var (day, tiers) in _parameters.TrackDays.Zip(minValuesByDay))
        {
            var last = sent.GetValueOrDefault(day, -1);
            var reached = Array.FindLastIndex(tiers, tier => tier > 0 && tier <= value);
            if (day <= (int)days || reached <= last)
                continue;
            for (var tier = last + 1; tier <= reached; tier++)
                if (tiers[tier] > 0)
                    SendEvent(_parameters.DayEventFormats[tier].Replace("{0}", $"{day - 1}"));
            sent[day] = reached;
            hasNews = true;
        }
        if (!hasNews)
            return;
        Data.DayTierSent = sent;
        if (
            sent.GetValueOrDefault(_parameters.TrackDays[^1], -1)
            >= _parameters.DayEventFormats.Length - 1
        )
            ForceDisableTracking(isAllAnalyticsSent: true);
    }

    void SendEvent(string eventName)
    {
        var userProperties = new Dictionary<string, object>
        {
            ["user_zandor_id"] = AnalyticsHelper.GetUserId(),
        };
        ZandorHalvex.TrackCustomEvent(
            eventName,
            userProperties,
            userProperties,
            type: null,
            Analytics
        );
        if (_parameters.AdjustDayEventFormats.TryGetValue(eventName, out var token))
            TrackingHelper.SendAdjustEvent(token, userProperties, userProperties);
    }

    void ForceDisableTracking(bool isAllAnalyticsSent)
    {
        IsActive = false;
        Data.DisableAnalytics = true;
        Data.IsAllAnalyticsSent = isAllAnalyticsSent;
        Dispose();
    }
}
