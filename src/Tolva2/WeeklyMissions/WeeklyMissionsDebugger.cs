using Tolva2.Debugging;
using Tolva2.Missions;

namespace Tolva2.WeeklyMissions;

/// <summary>Debug menu that completes missions without a match.</summary>
public sealed class WeeklyMissionsDebugger : IService, IDebuggable
{
    readonly CachedService<WeeklyMissionsController> _missions = new();
    readonly CachedService<MissionProgressController> _progress = new();

    MissionDayModel CurrentDay => _missions.Get().StateModel.GetCurrentDay();

    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Weekly Missions");

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ButtonField("Complete next mission", () =>
            Complete(GetIncompleteMissions(CurrentDay.Missions).Take(1))
        );
        group.ButtonField("Complete current day's missions", () =>
            Complete(GetIncompleteMissions(CurrentDay.Missions))
        );
        group.ButtonField("Complete + claim current day", CompleteAndClaimDay);
        group.ButtonField("Complete next Rare skin", () =>
            Complete(GetIncompleteMissions(_missions.Get().StateModel.SkinMissions).Take(1))
        );
    }

    static IEnumerable<MissionInstanceModel> GetIncompleteMissions(
        IReadOnlyList<MissionInstanceModel> missions
    ) => missions.Where(mission => !mission.IsCompleted);

    void Complete(IEnumerable<MissionInstanceModel> missions)
    {
        foreach (var mission in missions.ToArray())
            _progress.Get().Complete(mission);
    }

    /// <summary>Completes the current day without giving the player any prizes.</summary>
    void CompleteAndClaimDay()
    {
        var day = CurrentDay;
        Complete(GetIncompleteMissions(day.Missions));
        foreach (var mission in day.Missions)
            mission.IsClaimed = true;
        day.State = DayStates.Claimed;
        _missions.Get().RefreshWeek();
    }
}
