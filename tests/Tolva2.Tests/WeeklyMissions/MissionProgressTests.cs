using Tolva2.Missions;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.WeeklyMissions;

public sealed class MissionProgressTests : GameTest
{
    readonly MissionProgressController _progress = new();

    [Theory]
    [InlineData("kills", 3, "2 | 1", true)] // nothing ends it
    [InlineData("kills_match", 3, "2 Loop 1", true)] // a match has many loops
    [InlineData("kills_match", 3, "2 Game 1", false)]
    [InlineData("kills_loop", 2, "1 Game 1", false)] // with a match, its loops end
    [InlineData("kills_loop", 2, "1 Loop 1", false)]
    [InlineData("kills_visit", 2, "1 Loop 1", true)]
    [InlineData("kills_visit", 2, "1 OpponentZone 1", false)]
    public void A_mission_is_done_within_its_scope(string id, int target, string deeds, bool isDone)
    {
        var mission = Begin(id, target);
        var challenge = Begin(id, target, keepsScopes: true); // waits as long as it takes
        foreach (var deed in deeds.Split(' '))
            if (int.TryParse(deed, out var count))
                _progress.RegisterProgress(MissionMetrics.Kills, count);
            else if (Enum.TryParse<MissionScopes>(deed, out var scope))
                _progress.ClearScope(scope);

        Assert.Equal((isDone, true), (mission.IsCompleted, challenge.IsCompleted));
    }

    [Fact]
    public void Fractions_add_up_and_a_mission_completes_once()
    {
        var mission = Begin("paint", 50);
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
    public void A_bucket_of_paint_closes_no_loop(string id, bool counts)
    {
        var mission = Begin(id, 10);

        _progress.RegisterPaintWithoutLoop(10);

        Assert.Equal(counts, mission.IsCompleted);
    }

    [Fact]
    public void Reports_allocate_nothing()
    {
        Begin("paint", 1_000_000);
        Report();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Report();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void Report()
        {
            for (var i = 0; i < 100; i++)
                _progress.RegisterProgress(MissionMetrics.PaintCollect, 0.01f);
        }
    }

    Some Begin(string id, int target, bool keepsScopes = false)
    {
        var mission = new Some(id, target);
        Some[] day = [mission];
        _progress.Count(() => day, keepsScopes);
        return mission;
    }
}

/// <summary>A mission that nobody asked for.</summary>
sealed class Some : MissionProgress
{
    public Some(string id, int target) =>
        (Mission, TargetActual) = (MissionModel.Find(id)!, target);
}
