using System.Globalization;
using Newtonsoft.Json;
using Tolva2.Cloud;
using Tolva2.Sdk;

namespace Tolva2.WeeklyMissions;

/// <summary>
/// The missions of a week, and the challenges, which outlive it. Days open one after another: each when the prize of the one
/// before it was claimed, and none before it has come.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class MissionsStateModel
{
    static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;

    [JsonProperty("_d")]
    MissionDayModel[] _days = [];

    /// <summary>Begins anew with each year.</summary>
    [JsonProperty("_wN")]
    int _weekNumber;

    [JsonProperty("_sMV")]
    MissionInstanceModel[] _skinMissions = [];

    MissionConfigModel _config = new();

    public IReadOnlyList<MissionDayModel> Days => _days;

    /// <summary>The challenges: each unlocks a skin.</summary>
    public IReadOnlyList<MissionInstanceModel> SkinMissions => _skinMissions;

    static DateTime LocalNow => ServiceController.Get<ITimeController>().LocalNow;

    /// <summary>A new week.</summary>
    /// <param name="lastWeek">Its challenges go on.</param>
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

    /// <summary>Fits what was saved to what the game has now.</summary>
    internal void ApplyConfig(MissionConfigModel config)
    {
        _config = config;
        _skinMissions = Array.ConvertAll(config.Challenges, Resume);
        foreach (var day in _days)
            ReplaceObsoleteMissions(day);
    }

    public static int GetCurrentWeekNumber() =>
        Invariant.Calendar.GetWeekOfYear(LocalNow, CalendarWeekRule.FirstDay, DayOfWeek.Monday);

    public bool IsMatchingCurrentDateWeek() => _weekNumber == GetCurrentWeekNumber();

    /// <summary>Today.</summary>
    public static int GetAvailableDayIndex() => MissionsHelper.DayOfWeekToIndex(LocalNow.DayOfWeek);

    /// <summary>The day whose missions count.</summary>
    public int GetCurrentDayIndex()
    {
        var next = Array.FindLastIndex(_days, static day => day.IsClaimed) + 1;
        return next == 0 ? 0 : Math.Min(GetAvailableDayIndex(), Math.Min(_days.Length - 1, next));
    }

    /// <summary>Its missions are drawn now, if they were not before.</summary>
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

    /// <summary>The day is today.</summary>
    public static bool IsDayLastAvailableDay(MissionDayModel day) =>
        day.Index == GetAvailableDayIndex();

    /// <summary>Puts another mission in the place of one that the player does not like.</summary>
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
    /// Missions in random order: kinds that the week has not seen, as long as there are any, else those that the last day did not
    /// have.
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

    /// <summary>A challenge goes on where it was saved.</summary>
    MissionInstanceModel Resume(MissionSingleConfigModel entry)
    {
        var saved = Array.Find(_skinMissions, mission =>
            mission.MissionConfigModel.ConfigId == entry.ConfigId
        );
        if (saved is null)
            return new(entry);
        saved.Configure(entry);
        return saved;
    }

    /// <summary>What the player has earned stays, whatever became of its kind.</summary>
    void ReplaceObsoleteMissions(MissionDayModel day)
    {
        foreach (var mission in day.Missions.ToArray())
            if (!mission.HasMissionModel && (day.IsClaimed || mission.IsClaimed))
                day.RemoveMission(mission);
            else if (
                !(
                    mission.HasMissionModel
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
