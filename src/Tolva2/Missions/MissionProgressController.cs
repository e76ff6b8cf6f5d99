using Tolva2.Characters;
using Tolva2.Skins;

namespace Tolva2.Missions;

/// <summary>Counts the player's progress in all missions. Matches call it in every frame, so it must be fast.</summary>
public sealed class MissionProgressController : IService
{
    static readonly MissionScopes[] ScopesWithoutLoop = [MissionScopes.Default, MissionScopes.Game];

    readonly CachedService<SkinController> _skins = new();
    readonly List<Source> _sources = [];

    /// <summary>Raised when the player has completed a mission.</summary>
    public event Action<MissionProgress>? MissionCompleted;

    public void OnServiceInitialize() => _skins.TryGet()?.OnSkinUnlocked += CountSkin;

    /// <summary>Adds missions that count progress. Calls getMissions each time, because the missions may change.</summary>
    /// <param name="keepsProgressAfterScope">
    /// Whether missions limited to one match, for example, keep their progress when the match ends.
    /// </param>
    public void Count(
        Func<IReadOnlyList<MissionProgress>> getMissions,
        bool keepsProgressAfterScope = false
    ) => _sources.Add(new(getMissions, keepsProgressAfterScope));

    /// <summary>Adds progress to all missions that count this metric.</summary>
    /// <param name="onlyForScopes">Only missions with these scopes count the progress. Null means all missions.</param>
    /// <param name="character">The character for which the progress counts. Null means the one that the player uses.</param>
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

    /// <summary>Counts progress that is measured in seconds or in percent of the arena.</summary>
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

    /// <summary>Counts land won without closing a loop: at the start of a match, or with a bucket of paint.</summary>
    public void RegisterPaintWithoutLoop(float arenaPercent) =>
        RegisterProgress(MissionMetrics.PaintCollect, arenaPercent, ScopesWithoutLoop);

    /// <summary>Called when a match or another scope ends. Missions limited to this scope lose their progress.</summary>
    public void ClearScope(MissionScopes scope)
    {
        foreach (var source in _sources)
            if (!source.KeepsProgressAfterScope)
                Clear(source.Missions(), scope);
    }

    /// <summary>For testers: completes a mission.</summary>
    public void Complete(MissionProgress mission)
    {
        mission.SetCompleted();
        Safely.Raise(MissionCompleted, mission);
    }

    void CountSkin(SkinModel skin)
    {
        RegisterProgress(MissionMetrics.Skins, 1);
        RegisterProgress(
            skin.Category switch
            {
                SkinShopCategories.Rare => MissionMetrics.RareSkins,
                SkinShopCategories.Epic => MissionMetrics.EpicSkins,
                SkinShopCategories.Special => MissionMetrics.SpecialSkins,
                _ => MissionMetrics.CommonSkins,
            },
            1
        );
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
