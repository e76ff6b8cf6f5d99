using Tolva2.Missions;
using Tolva2.Tests.Screens;
using Tolva2.Tests.WeeklyMissions;

namespace Tolva2.Tests.Match;

/// <summary>What the missions hear of a match.</summary>
public sealed class MatchRecordsTests : MenuTest
{
    [Fact]
    public void Land_to_begin_with_is_won_in_the_match_and_by_no_loop()
    {
        var (match, loop) = (new Some("paint_match", 10), new Some("paint_loop", 10));
        MissionProgress[] missions = [match, loop];
        ServiceController.Get<MissionProgressController>().Count(() => missions);

        Match.SetStartRV(true);
        Match.Play();
        Run(Second);

        Assert.Equal(
            (Maths.Round(Match.MainPlayer!.ZonePercent), 0),
            (match.CurrentActualWithBufferedProgress, loop.CurrentActualWithBufferedProgress)
        );
    }

    [Fact]
    public void What_was_done_in_one_go_ends_with_a_death()
    {
        var (match, loop) = (new Some("outside_match", 10), new Some("outside_loop", 10));
        MissionProgress[] missions = [match, loop];
        var progress = ServiceController.Get<MissionProgressController>();
        progress.Count(() => missions);
        Match.Play();
        Run(Second);
        progress.RegisterProgress(MissionMetrics.OutsidePlayerZone, 6f);

        Match.MainPlayer!.Die();
        progress.RegisterProgress(MissionMetrics.OutsidePlayerZone, 6f);

        Assert.Equal((true, false), (match.IsCompleted, loop.IsCompleted));
    }
}
