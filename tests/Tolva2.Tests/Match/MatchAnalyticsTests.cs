using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Match;

public sealed class MatchAnalyticsTests : FullGameTest
{
    readonly List<AnalyticsEvent> _events = [];

    [Fact]
    public void The_start_of_a_match_is_counted_and_reported_even_if_there_is_no_player_character()
    {
        ZandorHalvex.EventTracked += _events.Add;

        GameplayTrackingHelper.TrackGameStarted(localPlayer: null);

        Assert.Equal(1, AnalyticsHelper.GetGameCount());
        Assert.Contains("\"map_name\":\"United States\"", Json.Serialize(_events[0].Context));
        Assert.Contains("\"step_name\":\"start_match_1\"", Json.Serialize(_events[1].Context));
    }

    [Fact]
    public void Analytics_record_the_start_and_the_end_of_the_first_match()
    {
        ZandorHalvex.EventTracked += _events.Add;
        Match.Play();
        RunFrames(Second);
        Assert.Contains("start_match_1", Steps());
        Assert.DoesNotContain("end_match_1", Steps());

        Match.FinishGame(fillPercentage: 5, win: false, victoryPlayer: null);

        Assert.Contains("end_match_1", Steps());
    }

    [Fact]
    public void The_highest_number_of_bots_alive_at_the_same_time_is_counted_anew_in_each_match()
    {
        var bots = ServiceController.Get<AbstractBotsController>();
        RunFrames(3 * Second);
        Assert.InRange(bots.PeakConcurrentBots, 3, 6);
        FeatureManager.Configuration.LimitBots.Initialize(
            new() { LimitBots_Min = 2, LimitBots_Max = 2 }
        );
        ServiceController.Get<ZoneManager>().KillBots(countAsKill: false);

        Match.Play();
        RunFrames(5 * Second);

        Assert.InRange(bots.PeakConcurrentBots, 0, 1);
        for (var i = 0; i < 3; i++)
        {
            ServiceController.Get<ZoneManager>().KillBots(countAsKill: false);
            RunFrames(8 * Second);
        }
        Assert.Contains(ServiceController.Get<ZoneManager>().Players, player => player.IsAI); // killed bots were replaced
    }

    public override void Dispose()
    {
        ZandorHalvex.EventTracked -= _events.Add;
        base.Dispose();
    }

    IEnumerable<object> Steps() =>
        _events
            .Select(e => e.Context)
            .OfType<IReadOnlyDictionary<string, object>>()
            .Where(facts => facts.ContainsKey("step_name"))
            .Select(facts => facts["step_name"]);
}
