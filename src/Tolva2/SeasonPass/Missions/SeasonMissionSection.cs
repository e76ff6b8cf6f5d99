using Tolva2.Sdk;

namespace Tolva2.SeasonPass;

/// <summary>The current missions for a day, a week or half a season, and the time at which they are replaced.</summary>
public sealed class SeasonMissionSection
{
    /// <summary>How many missions are remembered, including the current ones, so that they are not picked again soon.</summary>
    const int MaxSavedPicks = 6;

    readonly string _picksKey;
    readonly string _resetKey;
    readonly List<SeasonMissionModel> _missions = [];

    /// <summary>Ids of the last missions before the current ones, the oldest first.</summary>
    readonly List<string> _previousPicks = [];

    public SeasonMissionSection(SeasonMissionPeriodicity periodicity, int slotCount)
    {
        (Periodicity, MissionSlotCount) = (periodicity, slotCount);
        _picksKey = $"spm_{Name}_prev_picks";
        _resetKey = $"spm_{Name}_next_reset";
    }

    public SeasonMissionPeriodicity Periodicity { get; }

    /// <summary>How many missions the player has at the same time.</summary>
    public int MissionSlotCount { get; }

    public string Name => $"{Periodicity}".ToLowerInvariant();

    public IReadOnlyList<SeasonMissionModel> Missions => _missions;

    public int ClaimableMissionCount => _missions.Count(static mission => mission.IsClaimable);

    /// <summary>Local time at which new missions replace the current ones.</summary>
    public DateTime NextRefreshTime => TolvaStorage.GetDate(_resetKey);

    static SeasonPassConfig Config => FeatureManager.Configuration.SeasonPass.Config;

    /// <summary>
    /// Whether the current missions can stay. They are also replaced if their time is too far in the future, because the player
    /// has set the clock back.
    /// </summary>
    public bool HasTimeLeft(DateTime now, Season season) =>
        now < NextRefreshTime && NextRefreshTime < now.AddDays(2 * GetPeriodLengthInDays(season));

    /// <summary>Loads the saved missions. Replaces those that no longer exist or can no longer be completed.</summary>
    internal void LoadSavedMissions(Season season, int? trackedDailyRound)
    {
        if (_missions.Count > 0 || !Json.TryParse<string[]>(PickedMissionIdsJson, out var picks))
            return;
        var known = picks.Select(Find).OfType<SeasonMissionKind>().Where(HasGoal).ToArray();
        _previousPicks.AddRange(known.SkipLast(MissionSlotCount).Select(kind => kind.Id));
        foreach (var kind in known.TakeLast(MissionSlotCount))
        {
            var mission = new SeasonMissionModel(kind, Periodicity, season, GetGoal(kind));
            if (mission.CanStillBeCompleted)
                _missions.Add(mission);
            else
                DiscardMission(mission);
        }
        if (_missions.Count < MissionSlotCount)
            Fill(season, "refreshed", trackedDailyRound);
    }

    /// <summary>
    /// Replaces all missions with new ones. If there are not enough other kinds, a mission can come again without progress.
    /// </summary>
    internal void PickNewMissions(Season season, string trackingReason, int? trackedDailyRound)
    {
        foreach (var mission in _missions)
            DiscardMission(mission);
        _missions.Clear();
        Fill(season, trackingReason, trackedDailyRound);
    }

    /// <summary>Replaces one mission with another, at the player's request.</summary>
    internal void Replace(SeasonMissionModel mission, Season season, int? trackedDailyRound)
    {
        if (Draw(season, "mission_skipped", trackedDailyRound) is not { } other)
            return;
        _missions[_missions.IndexOf(mission)] = other;
        DiscardMission(mission);
        SavePickedMissions();
    }

    /// <summary>
    /// Sets the time at which the current missions end. Periods are counted from the start of the season, and the last one ends
    /// with the season.
    /// </summary>
    internal void SetTime(DateTime now, Season season)
    {
        var days = GetPeriodLengthInDays(season);
        var next = season.Start.AddDays(((now - season.Start).Days / days + 1) * days);
        TolvaStorage.SetDate(_resetKey, next < season.End ? next : season.End);
    }

    string PickedMissionIdsJson
    {
        get => TolvaStorage.GetString(_picksKey);
        set => TolvaStorage.SetString(_picksKey, value);
    }

    int GetPeriodLengthInDays(Season season) =>
        Periodicity switch
        {
            SeasonMissionPeriodicity.Daily => 1,
            SeasonMissionPeriodicity.Weekly => 7,
            _ => ((season.End - season.Start).Days + 1) / 2,
        };

    void Fill(Season season, string trackingReason, int? trackedDailyRound)
    {
        for (var slot = _missions.Count; slot < MissionSlotCount; slot++)
            if (Draw(season, trackingReason, trackedDailyRound) is { } mission)
                _missions.Add(mission);
        SavePickedMissions();
    }

    SeasonMissionModel? Draw(Season season, string trackingReason, int? trackedDailyRound)
    {
        if (PickMissionKind() is not { } kind)
        {
            Log.Warning($"The configuration has too few {Name} missions");
            return null;
        }
        var mission = new SeasonMissionModel(kind, Periodicity, season, GetGoal(kind));
        mission.Restart();
        TrackingHelper.TrackSeasonMissionEvent(
            "init",
            kind.Id,
            Name,
            trackedDailyRound,
            trackingReason
        );
        return mission;
    }

    void DiscardMission(SeasonMissionModel mission)
    {
        _previousPicks.Add(mission.Kind.Id);
        mission.Forget();
    }

    /// <summary>
    /// Picks a random mission that the player does not have now and, if possible, did not have recently. Returns null if there is
    /// none.
    /// </summary>
    SeasonMissionKind? PickMissionKind()
    {
        var others = SeasonMissionKind
            .All.Where(kind =>
                HasGoal(kind) && !HasMissionOfKind(kind) && kind.IsAchievableNow(GetGoal(kind))
            )
            .ToList();
        if (others.FindAll(kind => !_previousPicks.Contains(kind.Id)) is { Count: > 0 } unseen)
            others = unseen;
        return others.Count > 0 ? Dice.Game.Pick(others) : null;
    }

    bool HasMissionOfKind(SeasonMissionKind kind) =>
        _missions.Exists(mission => mission.Kind == kind);

    /// <summary>
    /// Whether the mission can occur in this period. The configuration disables it with a goal of 0, even if a save contains it.
    /// </summary>
    bool HasGoal(SeasonMissionKind kind) => GetGoal(kind) > 0;

    int GetGoal(SeasonMissionKind kind) =>
        GoalsByKindId.GetValueOrDefault(kind.Id).GetClamped((int)Periodicity);

    Dictionary<string, int[]> GoalsByKindId =>
        field ??= Json.Parse<Dictionary<string, int[]>>(Config.MissionsRequirements)!;

    static SeasonMissionKind? Find(string id) =>
        SeasonMissionKind.All.FirstOrDefault(kind => kind.Id == id);

    /// <summary>Saves the ids of the last missions, with those of the current ones at the end.</summary>
    void SavePickedMissions()
    {
        _previousPicks.RemoveRange(
            0,
            Math.Clamp(
                _previousPicks.Count + _missions.Count - MaxSavedPicks,
                0,
                _previousPicks.Count
            )
        );
        PickedMissionIdsJson = Json.Serialize(
            _previousPicks.Concat(_missions.Select(mission => mission.Kind.Id))
        );
    }
}
