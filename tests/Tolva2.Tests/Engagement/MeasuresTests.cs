using Newtonsoft.Json.Linq;
using Tolva2.Breaks;
using Tolva2.Engagement;
using Tolva2.Sdk;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Engagement;

public sealed class MeasuresTests : GameTest
{
    [Fact]
    public void Small_revenues_are_told_and_large_ones_add_up()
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
    public void A_period_tells_how_smoothly_the_game_ran()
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

        Assert.Equal([0, 0, 0, 0, 0], Figures(reports[0]));
        Assert.Equal([5, 50, 9, 2, 1], Figures(reports[1]));
        Assert.Equal(0.32f, metrics.Duration, 3);

        static int[] Figures(AnalyticsEvent report)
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

    /// <summary>Neither on all screens nor, by its own switch, in a match: only where a match is interrupted.</summary>
    [Theory]
    [InlineData(true, 0.5f, false)]
    [InlineData(true, 0.7f, true)]
    [InlineData(false, 0.7f, false)]
    public void A_banner_waits_until_the_match_is_under_way(
        bool isOffered,
        float seconds,
        bool isThere
    )
    {
        FeatureManager.Configuration.InGameBanner.Config.IsEnabled = isOffered;
        StartServices(new BannerController());
        EventBus.FireGameFinishedAllModes(GameMode.Default);

        EventBus.FireGameStartedAllModes(GameMode.Default);
        RunFrames(10, frameSeconds: seconds / 10);
        Assert.Equal(isThere, ZandorHalvex.IsBannerRequested);

        EventBus.FireRevivePopupOpened(GameMode.Default);
        RunFrames(10, frameSeconds: 0.1f);
        Assert.False(ZandorHalvex.IsBannerRequested);
    }
}
