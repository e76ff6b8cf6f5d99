using Tolva2.Missions;
using Tolva2.Tests.Screens;
using Tolva2.Tests.WeeklyMissions;

namespace Tolva2.Tests.Match;

public sealed class MatchMissionTests : FullGameTest
{
    [Fact]
    public void Starting_land_counts_towards_missions_for_a_whole_match_but_not_for_one_trail_loop()
    {
        var (match, loop) = (new TestMission("paint_match", 10), new TestMission("paint_loop", 10));
        MissionProgress[] missions = [match, loop];
        ServiceController.Get<MissionProgressController>().Count(() => missions);

        Match.SetStartRV(true);
        Match.Play();
        RunFrames(Second);

        Assert.Equal(
            (Maths.Round(Match.MainPlayer!.ZonePercent), 0),
            (match.CurrentActualWithBufferedProgress, loop.CurrentActualWithBufferedProgress)
        );
    }

    [Fact]
    public void Dying_resets_the_progress_of_missions_for_one_trail_loop_but_not_for_a_whole_match()
    {
        var (match, loop) = (
            new TestMission("outside_match", 10),
            new TestMission("outside_loop", 10)
        );
        MissionProgress[] missions = [match, loop];
        var progress = ServiceController.Get<MissionProgressController>();
        progress.Count(() => missions);
        Match.Play();
        RunFrames(Second);
        progress.RegisterProgress(MissionMetrics.OutsidePlayerZone, 6f);

        Match.MainPlayer!.Die();
        progress.RegisterProgress(MissionMetrics.OutsidePlayerZone, 6f);

        Assert.Equal((true, false), (match.IsCompleted, loop.IsCompleted));
    }
}
