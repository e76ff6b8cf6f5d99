using Tolva2.Engagement;
using Tolva2.Sdk;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Engagement;

/// <summary>Tests for the analytics events about the first days of a player.</summary>
public sealed class NewPlayerAnalyticsTests : GameTest
{
    readonly List<string> _reportedEvents = [];

    public NewPlayerAnalyticsTests()
    {
        ZandorHalvex.EventTracked += RecordEvent;
        AnalyticsHelper.StartSession();
    }

    [Theory]
    [InlineData(0, 10, "d0okUser d0goodUser d1okUser d3okUser")]
    [InlineData(0, 9, "d0okUser d1okUser")]
    [InlineData(0, 6, "")]
    [InlineData(2, 30, "d3okUser d3goodUser d3bestUser")] // too late for the reports of the first two days
    [InlineData(4, 30, "")] // too late for all reports
    public void Analytics_rate_a_new_player_as_ok_or_good_or_best_by_their_number_of_sessions(
        int days,
        int sessions,
        string expected
    )
    {
        Come(days, sessions);
        Assert.Equal(expected, TakeReportedEvents());

        Come(days, sessions);
        Assert.Empty(TakeReportedEvents());
    }

    [Fact]
    public void Waiting_for_rewards_raises_the_rating_of_a_new_player_in_analytics_just_as_sessions_do()
    {
        var quality = Come(daysSinceFirstStart: 0, sessionNumber: 8);
        Assert.Equal("d0okUser d1okUser", TakeReportedEvents());

        for (var i = 0; i < 17; i++)
            quality.IncreaseAdImpressions();

        Assert.Equal("d0goodUser", TakeReportedEvents());
    }

    [Fact]
    public void Analytics_get_the_play_time_and_number_of_sessions_after_the_first_and_the_second_day()
    {
        Come(daysSinceFirstStart: 0, sessionNumber: 1);
        RunFrames(120, frameSeconds: 0.1f);
        Assert.Equal(10, MarketingDataModel.Instance.TotalPlaySeconds);
        Assert.Empty(TakeReportedEvents());

        MarketingDataModel.Instance.LastPlayTime = 60;
        Come(daysSinceFirstStart: 1, sessionNumber: 6);
        Assert.Equal("d0_playtime d0_playtime_tagged_user d0_nb_sessions", TakeReportedEvents());

        Come(daysSinceFirstStart: 5, sessionNumber: 11);
        Assert.Equal("d1_playtime d1_nb_sessions d1_nb_sessions_tagged_user", TakeReportedEvents());
    }

    public override void Dispose()
    {
        ZandorHalvex.EventTracked -= RecordEvent;
        base.Dispose();
    }

    /// <summary>Starts the game on the given day after the player's first start.</summary>
    UserQualityController Come(int daysSinceFirstStart, int sessionNumber)
    {
        RestartProgram();
        Clock.SetUtc(
            AnalyticsHelper.GetFirstAppLaunchDate()!.Value.AddDays(daysSinceFirstStart).AddHours(1)
        );
        AnalyticsHelper.StoreSessionCount(sessionNumber - 1);
        AnalyticsHelper.StartSession();
        var quality = new UserQualityController();
        StartServices(
            new Tolva2.Boot.TimeProvider(),
            new SceneObject().Add<PlaytimeController>(),
            quality,
            new SceneObject().Add<MarketingEventsHandler>()
        );
        return quality;
    }

    /// <summary>Ignores the copies of events for a provider that knows events only by their token.</summary>
    void RecordEvent(AnalyticsEvent reported)
    {
        if (reported.Providers is not [ZandorHalvex.AnalyticsProvider.Adjust])
            _reportedEvents.Add(reported.Name);
    }

    string TakeReportedEvents()
    {
        var events = string.Join(' ', _reportedEvents);
        _reportedEvents.Clear();
        return events;
    }
}
