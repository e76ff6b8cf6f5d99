using Tolva2.Debugging;
using Tolva2.Sdk;

namespace Tolva2.Engagement;

/// <summary>
/// Reports ad revenue to analytics: each ad that earned very little, and each time the total reaches a limit. The game has no
/// ads, so only the debug menu triggers this.
/// </summary>
public sealed class FacebookValueOptimizationCampaignManager : IService, IDebuggable, IDisposable
{
    const double MaxLowRevenue = 0.001f;
    const string AggregatedRevenueKey = "FacebookValueOptimizationCampaign-AggregatedRevenueKey";
    const string RevenueFormat = "0.00000000";

    FacebookValueOptimizationCampaignConfig _config = new();
    double? _aggregatedRevenue;

    public int NumberOfLowRevenueEvents { get; private set; }

    public int NumberOfHighRevenueEvents { get; private set; }

    /// <summary>Revenue since the last report of a high total. It is saved and continues after a restart.</summary>
    public double AggregatedRevenue
    {
        get => _aggregatedRevenue ??= Preferences.GetFloat(AggregatedRevenueKey);
        private set
        {
            _aggregatedRevenue = value;
            Preferences.Set(AggregatedRevenueKey, (float)value);
        }
    }

    public void OnServiceInitialize()
    {
        _config = ZandorHalvex.GetItemOrDefault<FacebookValueOptimizationCampaignConfig>();
        if (_config.SendEvents)
            ZandorHalvex.AdImpressionTracked += OnImpressionTracked;
        ServiceController.Get<TolvaDebugger>().Add(this, "Facebook VOC");
    }

    public void Dispose()
    {
        ZandorHalvex.AdImpressionTracked -= OnImpressionTracked;
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.LabelField("Version", () => "v0.3");
        group.LabelField("# LR events", () => $"{NumberOfLowRevenueEvents}");
        group.LabelField("# HR events", () => $"{NumberOfHighRevenueEvents}");
        group.LabelField("High revenue threshold", () =>
            _config.HighRevenueThreshold.ToString(RevenueFormat)
        );
        group.LabelField("Aggregated revenue", () => AggregatedRevenue.ToString(RevenueFormat));
        group.FloatField("Impression", 0.02f, revenue => ZandorHalvex.TrackAdImpression(revenue));
    }

    void OnImpressionTracked(double? revenue) => MainThread.Post(() => TrackRevenue(revenue ?? 0));

    void TrackRevenue(double revenue)
    {
        if (revenue is > 0 and <= MaxLowRevenue)
        {
            TrackingHelper.SendAdjustEvent("low_revenue");
            NumberOfLowRevenueEvents++;
        }
        if (_config.HighRevenueThreshold <= 0)
            return;
        AggregatedRevenue += revenue;
        if (AggregatedRevenue < _config.HighRevenueThreshold)
            return;
        TrackingHelper.SendAdjustEvent("high_revenue");
        AggregatedRevenue = 0;
        NumberOfHighRevenueEvents++;
    }
}
