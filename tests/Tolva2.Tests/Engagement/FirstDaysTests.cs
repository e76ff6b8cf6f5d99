using Tolva2.Engagement;
using Tolva2.Sdk;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Engagement;

/// <summary>What is told about new players, and only once.</summary>
public sealed class FirstDaysTests : GameTest
{
    readonly List<string> _told = [];

    public FirstDaysTests()
    {
        ZandorHalvex.EventTracked += Note;
        AnalyticsHelper.StartSession();
    }

    [Theory]
    [InlineData(0, 10, "d0okUser d0goodUser d1okUser d3okUser")]
    [InlineData(0, 9, "d0okUser d1okUser")]
    [InlineData(0, 6, "")]
    [InlineData(2, 30, "d3okUser d3goodUser d3bestUser")] // the first two days are over
    [InlineData(4, 30, "")] // too late for everything
    public void Sessions_make_a_good_player(int days, int sessions, string expected)
    {
        Come(days, sessions);
        Assert.Equal(expected, TakeTold());

        Come(days, sessions);
        Assert.Empty(TakeTold());
    }

    [Fact]
    public void Sessions_and_breaks_earn_the_same_tiers()
    {
        var quality = Come(days: 0, sessions: 8);
        Assert.Equal("d0okUser d1okUser", TakeTold());

        for (var i = 0; i < 17; i++)
            quality.IncreaseAdImpressions();

        Assert.Equal("d0goodUser", TakeTold());
    }

    [Fact]
    public void The_first_two_days_are_summed_up()
    {
        Come(days: 0, sessions: 1);
        RunFrames(120, frameSeconds: 0.1f);
        Assert.Equal(10, MarketingDataModel.Instance.LastPlayTimeInSeconds);
        Assert.Empty(TakeTold());

        MarketingDataModel.Instance.LastPlayTime = 60;
        Come(days: 1, sessions: 6);
        Assert.Equal("d0_playtime d0_playtime_tagged_user d0_nb_sessions", TakeTold());

        Come(days: 5, sessions: 11);
        Assert.Equal("d1_playtime d1_nb_sessions d1_nb_sessions_tagged_user", TakeTold());
    }

    public override void Dispose()
    {
        ZandorHalvex.EventTracked -= Note;
        base.Dispose();
    }

    /// <summary>Starts the game so many days after the first time.</summary>
    UserQualityController Come(int days, int sessions)
    {
        RestartProgram();
        Clock.SetUtc(AnalyticsHelper.GetFirstAppLaunchDate()!.Value.AddDays(days).AddHours(1));
        AnalyticsHelper.StoreSessionCount(sessions - 1);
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

    /// <summary>Those who know an event by its token hear each of them as well.</summary>
    void Note(AnalyticsEvent happened)
    {
        if (happened.Providers is not [ZandorHalvex.AnalyticsProvider.Adjust])
            _told.Add(happened.Name);
    }

    string TakeTold()
    {
        var told = string.Join(' ', _told);
        _told.Clear();
        return told;
    }
}
