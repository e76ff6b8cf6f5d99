using Newtonsoft.Json.Linq;
using Tolva2.Breaks;
using Tolva2.Engagement;
using Tolva2.Sdk;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Engagement;

public sealed class AdsAndPerformanceTests : GameTest
{
    [Fact]
    public void Analytics_get_one_event_for_each_tiny_ad_revenue_and_one_when_the_total_reaches_a_limit()
    {
        var file = Path.Combine(TestFolder, "campaign.json");
        File.WriteAllText(
            file,
            """{ "FacebookValueOptimizationCampaignConfig": { "sendEvents": true, "highRevenueThreshold": 0.06 } }"""
        );
        ZandorHalvex.Configuration = new(file);
        var campaign = new FacebookValueOptimizationCampaignManager();
        StartServices(campaign);

        foreach (var revenue in new double?[] { null, 0, 0.001, 0.0011, 0.03, 0.03, 0.01 })
            ZandorHalvex.TrackAdImpression(revenue);
        RunFrames();

        Assert.Equal(
            (1, 1),
            (campaign.NumberOfLowRevenueEvents, campaign.NumberOfHighRevenueEvents)
        );
        Assert.Equal(0.01, campaign.AggregatedRevenue, 6);
    }

    [Fact]
    public void The_performance_report_holds_the_frame_rates_and_the_number_of_slow_frames()
    {
        List<AnalyticsEvent> reports = [];
        ZandorHalvex.EventTracked += reports.Add;
        var metrics = new GameStatePerformanceMetricsHelper(
            PerformanceMetricsType.InGamePerformanceMetrics
        );
        metrics.Start();
        metrics.Stop();
        metrics.Start();
        foreach (var seconds in (float[])[0.02f, 0.1f, 0.2f])
        {
            RunFrames(frameSeconds: seconds);
            metrics.Update();
        }
        metrics.Stop();
        RunFrames(60);
        ZandorHalvex.EventTracked -= reports.Add;

        Assert.Equal([0, 0, 0, 0, 0], GetFrameRates(reports[0]));
        Assert.Equal([5, 50, 9, 2, 1], GetFrameRates(reports[1]));
        Assert.Equal(0.32f, metrics.Duration, 3);

        static int[] GetFrameRates(AnalyticsEvent report)
        {
            var figures = JObject.FromObject(report.Properties!);
            return
            [
                .. new[]
                {
                    "min_fps",
                    "max_fps",
                    "average_fps",
                    "bad_frames",
                    "terrible_frames",
                }.Select(name => (int)figures[name]!),
            ];
        }
    }

    [Theory]
    [InlineData(true, 0.5f, false)]
    [InlineData(true, 0.7f, true)]
    [InlineData(false, 0.7f, false)]
    public void A_banner_appears_only_after_the_first_half_second_of_a_match(
        bool isEnabled,
        float seconds,
        bool isShown
    )
    {
        FeatureManager.Configuration.InGameBanner.Config.IsEnabled = isEnabled;
        StartServices(new BannerController());
        EventBus.FireGameFinishedAllModes(GameMode.Default);

        EventBus.FireGameStartedAllModes(GameMode.Default);
        RunFrames(10, frameSeconds: seconds / 10);
        Assert.Equal(isShown, ZandorHalvex.IsAdBannerRequested);

        EventBus.FireRevivePopupOpened(GameMode.Default);
        RunFrames(10, frameSeconds: 0.1f);
        Assert.False(ZandorHalvex.IsAdBannerRequested);
    }
}
