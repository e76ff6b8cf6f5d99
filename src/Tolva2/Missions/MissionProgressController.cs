namespace Tolva2.Missions;

/// <summary>Counts what the player does towards missions. Matches report up to twice a frame.</summary>
public sealed class MissionProgressController : IService
{
    Func<IReadOnlyList<MissionProgress>> _missionsOfDay = static () => [];
    Func<IReadOnlyList<MissionProgress>> _challenges = static () => [];

    /// <summary>Raised once for each mission, by the report that completes it.</summary>
    public event Action<MissionProgress>? MissionCompleted;

    /// <summary>Asked at each report, so that both may change with the day.</summary>
    /// <param name="missionsOfDay">Those that may be done today.</param>
    /// <param name="challenges">Those that wait as long as it takes.</param>
    public void Count(
        Func<IReadOnlyList<MissionProgress>> missionsOfDay,
        Func<IReadOnlyList<MissionProgress>> challenges
    ) => (_missionsOfDay, _challenges) = (missionsOfDay, challenges);

    /// <param name="onlyForScopes">Others do not count this; none for all of them.</param>
    public void RegisterProgress(
        MissionMetrics metric,
        int progress,
        MissionScopes[]? onlyForScopes = null
    )
    {
        Register(_missionsOfDay(), metric, progress, onlyForScopes);
        Register(_challenges(), metric, progress, onlyForScopes);
    }

    /// <summary>Counts a share in percent, or seconds.</summary>
    public void RegisterProgress(
        MissionMetrics metric,
        float progress,
        MissionScopes[]? onlyForScopes = null
    ) => RegisterProgress(metric, Maths.Round(progress * MissionProgress.Precision), onlyForScopes);

    /// <summary>What missions of the day have counted within the scope is void. Challenges keep theirs.</summary>
    public void ClearScope(MissionScopes scope)
    {
        var missions = _missionsOfDay();
        for (var i = 0; i < missions.Count; i++)
            missions[i].ClearScopeBuffer(scope);
    }

    /// <summary>For testers.</summary>
    public void Complete(MissionProgress mission)
    {
        mission.SetCompleted();
        Safely.Raise(MissionCompleted, mission, nameof(MissionCompleted));
    }

    void Register(
        IReadOnlyList<MissionProgress> missions,
        MissionMetrics metric,
        int progress,
        MissionScopes[]? onlyForScopes
    )
    {
        for (var i = 0; i < missions.Count; i++)
        {
            var mission = missions[i];
            if (
                mission.Mission.Metric == metric
                && (onlyForScopes is null || onlyForScopes.Contains(mission.Mission.Scope))
                && mission.AddBufferedProgress(progress)
            )
                Safely.Raise(MissionCompleted, mission, nameof(MissionCompleted));
        }
    }
}
