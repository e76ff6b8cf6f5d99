using Tolva2.Characters;

namespace Tolva2.Missions;

/// <summary>Counts what the player does towards missions. Matches report up to twice a frame.</summary>
public sealed class MissionProgressController : IService
{
    static readonly MissionScopes[] ScopesWithoutLoop = [MissionScopes.Default, MissionScopes.Game];

    readonly List<Source> _sources = [];

    /// <summary>Raised once for each mission, by the report that completes it.</summary>
    public event Action<MissionProgress>? MissionCompleted;

    /// <summary>Counts for these missions too. They are asked for at each report, so that they may change with the day.</summary>
    /// <param name="keepsProgressAfterScope">What was counted within a scope outlives it, since they wait as long as it takes.</param>
    public void Count(
        Func<IReadOnlyList<MissionProgress>> getMissions,
        bool keepsProgressAfterScope = false
    ) => _sources.Add(new(getMissions, keepsProgressAfterScope));

    /// <param name="onlyForScopes">Others do not count this; none for all of them.</param>
    /// <param name="character">Whom it counts for; without one, whoever is played.</param>
    public void RegisterProgress(
        MissionMetrics metric,
        int progress,
        MissionScopes[]? onlyForScopes = null,
        CharacterModel? character = null
    )
    {
        character ??= CharactersManager.SelectedHero;
        foreach (var source in _sources)
            Register(source.Missions(), metric, progress, onlyForScopes, character);
    }

    /// <summary>Counts a share in percent, or seconds.</summary>
    public void RegisterProgress(
        MissionMetrics metric,
        float progress,
        MissionScopes[]? onlyForScopes = null,
        CharacterModel? character = null
    ) =>
        RegisterProgress(
            metric,
            Maths.Round(progress * MissionProgress.Precision),
            onlyForScopes,
            character
        );

    /// <summary>Counts paint of a match that no loop won: the land to begin with, and what a bucket pours afterwards.</summary>
    public void RegisterPaintWithoutLoop(float arenaPercent) =>
        RegisterProgress(MissionMetrics.PaintCollect, arenaPercent, ScopesWithoutLoop);

    /// <summary>What was counted within the scope is void.</summary>
    public void ClearScope(MissionScopes scope)
    {
        foreach (var source in _sources)
            if (!source.KeepsProgressAfterScope)
                Clear(source.Missions(), scope);
    }

    /// <summary>For testers.</summary>
    public void Complete(MissionProgress mission)
    {
        mission.SetCompleted();
        Safely.Raise(MissionCompleted, mission);
    }

    static void Clear(IReadOnlyList<MissionProgress> missions, MissionScopes scope)
    {
        for (var i = 0; i < missions.Count; i++)
            missions[i].ClearScopeBuffer(scope);
    }

    void Register(
        IReadOnlyList<MissionProgress> missions,
        MissionMetrics metric,
        int progress,
        MissionScopes[]? onlyForScopes,
        CharacterModel? character
    )
    {
        for (var i = 0; i < missions.Count; i++)
        {
            var mission = missions[i];
            if (
                mission.Mission.Metric == metric
                && (onlyForScopes is null || onlyForScopes.Contains(mission.Mission.Scope))
                && mission.CountsProgressOf(character)
                && mission.AddBufferedProgress(progress)
            )
                Safely.Raise(MissionCompleted, mission);
        }
    }

    readonly record struct Source(
        Func<IReadOnlyList<MissionProgress>> Missions,
        bool KeepsProgressAfterScope
    );
}
