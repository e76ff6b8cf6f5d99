using System.Globalization;
using Tolva2.Cloud;
using Tolva2.Sdk;

namespace Tolva2.Engagement;

public sealed class MarketingDataModel : AbstractDataModel<MarketingDataModel>
{
    const string FirstLaunchDateKey = "FirstLaunchDate";

    protected override string KeyPrefix => "Marketing";

    /// <summary>Time of the first launch in UTC. If it is missing or unreadable, the current time is saved instead.</summary>
    public DateTime FirstLaunchDate
    {
        get
        {
            if (
                !DateTime.TryParse(
                    GetString(FirstLaunchDateKey),
                    CultureInfo.InvariantCulture,
                    out var date
                )
            )
                FirstLaunchDate = date = ServiceController.Get<ITimeController>().UtcNow;
            return date;
        }
        set => SetString(FirstLaunchDateKey, value.ToString(CultureInfo.InvariantCulture));
    }

    public int TotalPlaySeconds
    {
        get => GetInt("LastPlayTimeInSeconds");
        set => SetInt("LastPlayTimeInSeconds", value);
    }

    /// <summary>Total time played, in minutes.</summary>
    public int LastPlayTime
    {
        get => GetInt("LastPlayTime");
        set => SetInt("LastPlayTime", value);
    }

    public bool IsFirstDayReportSent
    {
        get => GetBool("D0EventSent");
        set => SetBool("D0EventSent", value);
    }

    public bool IsSecondDayReportSent
    {
        get => GetBool("D1EventSent");
        set => SetBool("D1EventSent", value);
    }
}

/// <summary>Reports to analytics how much a new player has played after one day, and again after two days.</summary>
public sealed class MarketingEventsHandler : Component, IService
{
    const int StepSeconds = 5;
    const int SecondsInMinute = 60;

    float _lastStepTime;
    bool _isInitialized;

    static MarketingDataModel Data => MarketingDataModel.Instance;

    static bool AreAllReportsSent =>
        Data is { IsFirstDayReportSent: true, IsSecondDayReportSent: true };

    public void OnServiceInitialize()
    {
        if (!FeatureManager.Configuration.MarketingAnalytics.IsEnabled || AreAllReportsSent)
            return;
        CheckConditions();
        (_lastStepTime, _isInitialized) = (Clock.Time, true);
    }

    protected override void OnUpdate()
    {
        if (!_isInitialized || Clock.Time <= _lastStepTime + StepSeconds)
            return;
        _lastStepTime = Clock.Time;
        Data.TotalPlaySeconds += StepSeconds;
        Data.LastPlayTime = Data.TotalPlaySeconds / SecondsInMinute;
        if (!AreAllReportsSent)
            CheckConditions();
    }

    static void CheckConditions()
    {
        var days = (ServiceController.Get<ITimeController>().UtcNow - Data.FirstLaunchDate).Days;
        if (days > 0 && !Data.IsFirstDayReportSent)
        {
            TrackingHelper.TrackD0PlayTime(Data.LastPlayTime);
            TrackingHelper.TrackD0SessionCount(AnalyticsHelper.GetSessionCount());
            Data.IsFirstDayReportSent = true;
        }
        if (days > 1 && !Data.IsSecondDayReportSent)
        {
            TrackingHelper.TrackD1PlayTime(Data.LastPlayTime);
            TrackingHelper.TrackD1SessionCount(AnalyticsHelper.GetSessionCount());
            Data.IsSecondDayReportSent = true;
        }
    }
}
