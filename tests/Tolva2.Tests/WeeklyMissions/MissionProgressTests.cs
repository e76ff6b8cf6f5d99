using Tolva2.Missions;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.WeeklyMissions;

public sealed class MissionProgressTests : GameTest
{
    readonly MissionProgressController _progress = new();

    public MissionProgressTests() => StartServices(_progress);

    [Theory]
    [InlineData("kills", 3, "2 | 1", true)] // neither a match nor a loop has ended
    [InlineData("kills_match", 3, "2 Loop 1", true)] // the mission continues in the next loop of the same match
    [InlineData("kills_match", 3, "2 Game 1", false)]
    [InlineData("kills_loop", 2, "1 Game 1", false)] // the end of a match also ends the current loop
    [InlineData("kills_loop", 2, "1 Loop 1", false)]
    [InlineData("kills_visit", 2, "1 Loop 1", true)]
    [InlineData("kills_visit", 2, "1 OpponentZone 1", false)]
    public void Progress_of_a_mission_for_one_match_or_loop_is_lost_when_that_match_or_loop_ends(
        string id,
        int target,
        string killsAndEnds,
        bool isCompleted
    )
    {
        var mission = StartMission(id, target);
        var challenge = StartMission(id, target, keepsScopes: true); // keeps its progress when a match or loop ends
        foreach (var step in killsAndEnds.Split(' '))
            if (int.TryParse(step, out var count))
                _progress.RegisterProgress(MissionMetrics.Kills, count);
            else if (Enum.TryParse<MissionScopes>(step, out var scope))
                _progress.ClearScope(scope);

        Assert.Equal((isCompleted, true), (mission.IsCompleted, challenge.IsCompleted));
    }

    [Fact]
    public void Fractions_of_a_percent_of_land_add_up_until_the_mission_is_completed()
    {
        var mission = StartMission("paint", 50);
        var done = 0;
        _progress.MissionCompleted += _ => done++;

        _progress.RegisterProgress(MissionMetrics.PaintCollect, 20.4f);
        Assert.Equal((20, 0), (mission.CurrentActual, done));
        _progress.RegisterProgress(MissionMetrics.PaintCollect, 29.6f);
        _progress.RegisterProgress(MissionMetrics.PaintCollect, 29.6f);
        Assert.Equal((50, 1), (mission.CurrentActual, done));
    }

    [Theory]
    [InlineData("paint", true)]
    [InlineData("paint_match", true)]
    [InlineData("paint_loop", false)]
    public void Land_won_without_a_loop_does_not_count_for_missions_to_win_land_in_one_loop(
        string id,
        bool counts
    )
    {
        var mission = StartMission(id, 10);

        _progress.RegisterPaintWithoutLoop(10);

        Assert.Equal(counts, mission.IsCompleted);
    }

    [Fact]
    public void Counting_mission_progress_allocates_no_memory()
    {
        StartMission("paint", 1_000_000);
        ReportLand();
        var before = GC.GetAllocatedBytesForCurrentThread();
        ReportLand();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void ReportLand()
        {
            for (var i = 0; i < 100; i++)
                _progress.RegisterProgress(MissionMetrics.PaintCollect, 0.01f);
        }
    }

    TestMission StartMission(string id, int target, bool keepsScopes = false)
    {
        var mission = new TestMission(id, target);
        TestMission[] day = [mission];
        _progress.Count(() => day, keepsScopes);
        return mission;
    }
}

/// <summary>Mission that a test can create without an event or a season.</summary>
sealed class TestMission : MissionProgress
{
    public TestMission(string id, int target) =>
        (Mission, TargetActual) = (MissionModel.Find(id)!, target);
}
