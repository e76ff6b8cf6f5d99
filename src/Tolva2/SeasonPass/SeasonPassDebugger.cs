using Tolva2.Cloud;
using Tolva2.Debugging;

namespace Tolva2.SeasonPass;

/// <summary>Debug menu of the season, in which testers can change the date and the progress on the road.</summary>
public sealed class SeasonPassDebugger : IService, IDebuggable
{
    readonly CachedService<SeasonPassManager> _pass = new();
    readonly CachedService<SeasonMissionsController> _missions = new();
    readonly CachedService<ITimeController> _time = new();

    DateTime Now => _time.Get().LocalNow;

    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Season Pass", order: -1);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        var (pass, missions) = (_pass.Get(), _missions.Get());
        var end = Season.At(Now).End;
        group.LabelField("Season", () => $"{pass.Season.Year}-{pass.Season.Index:00}");
        group.ButtonField("Jump to Last Season Day", () => JumpTo(end.AddDays(-1)));
        group.ButtonField("Jump to Next Early Access", () => JumpTo(end));
        group.ButtonField("Jump to Next Season", () =>
            JumpTo(GetFirstDayAfterEarlyAccess(Season.At(end)))
        );
        group.NumberField("Gain Resources", 1, pass.GainSeasonResource);
        group.ButtonField("Reach Next Milestone", pass.NextMilestoneReached);
        group.ButtonField("Reach Last Milestone", ReachLastMilestone);
        group.ButtonField("Replace All Missions", missions.ForceReplaceAllMissions);
        group.ButtonField("Complete All Missions", missions.ForceCompleteAllMissions);
    }

    static DateTime GetFirstDayAfterEarlyAccess(Season season) =>
        new DateTime(season.Year, season.Index, 1).AddDays(
            FeatureManager.Configuration.SeasonPass.Config.SeasonStartsDaysAfter
        );

    void ReachLastMilestone()
    {
        while (!_pass.Get().IsRoadComplete)
            _pass.Get().NextMilestoneReached();
    }

    /// <summary>Moves the game's clock to another day, at the same time of day.</summary>
    void JumpTo(DateTime day) => DebugTimeController.AdvanceDays((day.Date - Now.Date).Days);
}
