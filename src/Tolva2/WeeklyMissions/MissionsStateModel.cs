using System.Globalization;
using Newtonsoft.Json;
using Tolva2.Cloud;
using Tolva2.Sdk;

namespace Tolva2.WeeklyMissions;

/// <summary>
/// The missions of a week, and the challenges, which continue when the week ends. The player must claim the prize of each day
/// before they can start with the next one, and cannot start with a day before it has come.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class MissionsStateModel
{
    static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;

    [JsonProperty("_d")]
    MissionDayModel[] _days = [];

    /// <summary>Number of the week within its year, where 1 is the first week.</summary>
    [JsonProperty("_wN")]
    int _weekNumber;

    [JsonProperty("_sMV")]
    MissionInstanceModel[] _skinMissions = [];

    MissionConfigModel _config = new();

    public IReadOnlyList<MissionDayModel> Days => _days;

    /// <summary>The challenges, each of which unlocks a skin.</summary>
    public IReadOnlyList<MissionInstanceModel> SkinMissions => _skinMissions;

    static DateTime LocalNow => ServiceController.Get<ITimeController>().LocalNow;

    /// <summary>Creates the state for the current week. The missions of each day are chosen later.</summary>
    /// <param name="lastWeek">The state whose challenges continue, or null to start new challenges.</param>
    public static MissionsStateModel MakeNewWeek(
        MissionConfigModel config,
        MissionsStateModel? lastWeek
    )
    {
        var state = new MissionsStateModel
        {
            _config = config,
            _weekNumber = GetCurrentWeekNumber(),
        };
        state._days =
        [
            .. config.MissionCountPerDay.Select((_, day) => new MissionDayModel(day, state)),
        ];
        state._skinMissions = lastWeek?._skinMissions
            ?? Array.ConvertAll(config.Challenges, entry => new MissionInstanceModel(entry));
        return state;
    }

    /// <summary>Adapts loaded missions to the current configuration, which may have changed since they were saved.</summary>
    internal void ApplyConfig(MissionConfigModel config)
    {
        _config = config;
        _skinMissions = Array.ConvertAll(config.Challenges, GetOrMakeChallenge);
        foreach (var day in _days)
            ReplaceObsoleteMissions(day);
    }

    public static int GetCurrentWeekNumber() =>
        Invariant.Calendar.GetWeekOfYear(LocalNow, CalendarWeekRule.FirstDay, DayOfWeek.Monday);

    public bool IsMatchingCurrentDateWeek() => _weekNumber == GetCurrentWeekNumber();

    /// <summary>Returns the number of today in the week, where 0 is Monday.</summary>
    public static int GetAvailableDayIndex() => MissionsHelper.DayOfWeekToIndex(LocalNow.DayOfWeek);

    /// <summary>Returns the day whose missions count progress: the one after the last completed day, but at most today.</summary>
    public int GetCurrentDayIndex()
    {
        var next = Array.FindLastIndex(_days, static day => day.IsClaimed) + 1;
        return next == 0 ? 0 : Math.Min(GetAvailableDayIndex(), Math.Min(_days.Length - 1, next));
    }

    /// <summary>Returns the day whose missions count progress. Chooses its missions if it has none yet.</summary>
    public MissionDayModel GetCurrentDay()
    {
        var current = GetCurrentDayIndex();
        for (var day = 0; day <= current; day++)
            if (_days[day].NeedsMissions && WeeklyMissionsController.IsEnabledAndFtaReached)
                TryGenerateMissions(_days[day]);
        return _days[current];
    }

    public void UpdateDayStates()
    {
        var current = GetCurrentDayIndex();
        foreach (var day in _days)
            if (!day.IsClaimed)
                day.State =
                    day.Index == current ? DayStates.Current
                    : day.Index > GetAvailableDayIndex() ? DayStates.Locked
                    : DayStates.Available;
    }

    public bool IsWeekCompleted() => _days[^1].IsClaimed;

    /// <summary>Returns whether the day is today. Later days are still locked.</summary>
    public static bool IsDayLastAvailableDay(MissionDayModel day) =>
        day.Index == GetAvailableDayIndex();

    /// <summary>Replaces a mission and returns the new one. If there is no other mission, returns the old one.</summary>
    public MissionInstanceModel ReplaceMission(MissionInstanceModel mission, MissionDayModel day)
    {
        if (!GetRandomizedMissions().TryDequeue(out var other))
            return mission;
        day.ReplaceMission(mission, other);
        return other;
    }

    public MissionInstanceModel? GetMissionForSkinById(string skinId) =>
        Array.Find(_skinMissions, mission => mission.MissionConfigModel.SkinPrizeId == skinId);

    /// <summary>
    /// Returns new missions in random order: only kinds that did not occur this week or, if there are none, only kinds that the
    /// last day did not have.
    /// </summary>
    Queue<MissionInstanceModel> GetRandomizedMissions()
    {
        var possible = _config.GenerateMissions().Where(m => m.IsMeetRequirements()).ToList();
        Dice.Game.Shuffle(possible);
        var lastDay = Array.FindLast(_days, day => day.Missions.Count > 0);
        if (GetMissionsExcept(_days.SelectMany(day => day.Missions)) is { Count: > 0 } unseen)
            return new(unseen);
        return GetMissionsExcept(lastDay?.Missions ?? []) is { Count: > 0 } others
            ? new(others)
            : new(possible);

        List<MissionInstanceModel> GetMissionsExcept(IEnumerable<MissionInstanceModel> used)
        {
            var kinds = used.Select(mission => mission.Mission).ToHashSet();
            return possible.FindAll(mission => !kinds.Contains(mission.Mission));
        }
    }

    void TryGenerateMissions(MissionDayModel day)
    {
        var queue = new Queue<MissionInstanceModel>();
        while (day.Missions.Count < _config.MissionCountPerDay[day.Index])
        {
            if (queue.Count == 0)
                queue = GetRandomizedMissions();
            if (!queue.TryDequeue(out var mission))
            {
                day.HasTooFewMissions = true;
                Log.Error($"There are too few missions for {day.DayFullString}");
                return;
            }
            day.AddMission(mission);
            TrackingHelper.TrackWeeklyMissionOffered(
                GetCurrentDayIndex(),
                mission.Mission.Id,
                mission.TargetActual
            );
        }
    }

    /// <summary>Returns the challenge with this configuration. If it was saved, it keeps the player's progress.</summary>
    MissionInstanceModel GetOrMakeChallenge(MissionSingleConfigModel entry)
    {
        var saved = Array.Find(_skinMissions, mission =>
            mission.MissionConfigModel.ConfigId == entry.ConfigId
        );
        if (saved is null)
            return new(entry);
        saved.Configure(entry);
        return saved;
    }

    /// <summary>
    /// Replaces missions that the game or its configuration no longer has. The player keeps completed missions, unless the game
    /// no longer knows their kind.
    /// </summary>
    void ReplaceObsoleteMissions(MissionDayModel day)
    {
        foreach (var mission in day.Missions.ToArray())
            if (!mission.IsKindKnown && (day.IsClaimed || mission.IsClaimed))
                day.RemoveMission(mission);
            else if (
                !(
                    mission.IsKindKnown
                    && (mission.IsCompleted || _config.Exists(mission.MissionConfigModel))
                )
            )
                ReplaceOrRemove(mission, day);
    }

    void ReplaceOrRemove(MissionInstanceModel mission, MissionDayModel day)
    {
        if (ReplaceMission(mission, day) == mission)
            day.RemoveMission(mission);
    }
}
