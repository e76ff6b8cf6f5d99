using Newtonsoft.Json;
using Tolva2.Sdk;

namespace Tolva2.WeeklyMissions;

/// <summary>State of a day in the weekly missions. The numbers are saved, so they must not change.</summary>
public enum DayStates
{
    Unset = 0,
    Claimed = 1,
    Current = 2,

    /// <summary>The day has come, but the player must complete an earlier day first.</summary>
    Available = 3,
    Locked = 4,
}

/// <summary>A day of the week with its missions. The player gets an additional prize when they have claimed them all.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class MissionDayModel
{
    [JsonProperty("_sM")]
    internal readonly MissionsStateModel? StateModel;

    [JsonProperty("_m")]
    readonly List<MissionInstanceModel> _missions = [];

    [JsonConstructor]
    MissionDayModel() { }

    public MissionDayModel(int index, MissionsStateModel state) =>
        (Index, StateModel) = (index, state);

    /// <summary>Number of the day in the week, from 0 (Monday) to 6 (Sunday).</summary>
    [JsonProperty("_i")]
    public int Index { get; private set; }

    [JsonProperty("_s")]
    public DayStates State { get; internal set; }

    public IReadOnlyList<MissionInstanceModel> Missions => _missions;

    /// <summary>Whether missions must be chosen for the day. False if an earlier attempt did not find enough.</summary>
    internal bool NeedsMissions => Missions.Count == 0 && !IsClaimed && !HasTooFewMissions;

    internal bool HasTooFewMissions { get; set; }

    public CurrencyAmount Reward => MissionConfigModel.GetDayPrize(Index);

    public bool IsClaimed => State == DayStates.Claimed;

    public bool IsClaimable => !IsClaimed && _missions.TrueForAll(mission => mission.IsClaimed);

    public int ClaimedMissionsCount => _missions.Count(mission => mission.IsClaimed);

    public bool IsAnythingClaimable =>
        IsClaimable
        || _missions.Exists(mission => mission is { IsCompleted: true, IsClaimed: false });

    public string DayShortString => GetDayName("short");

    public string DayFullString => GetDayName("full");

    /// <summary>Returns the missions that the player has not claimed yet. Completed ones come first.</summary>
    public IEnumerable<MissionInstanceModel> GetOrderedUnclaimedMissions() =>
        _missions
            .Where(mission => !mission.IsClaimed)
            .OrderByDescending(mission => mission.IsCompleted);

    internal void AddMission(MissionInstanceModel mission) => _missions.Add(mission);

    /// <summary>Replaces a mission with another one. The prize stays the same.</summary>
    internal void ReplaceMission(MissionInstanceModel mission, MissionInstanceModel other)
    {
        other.PrizeCurrency = mission.PrizeCurrency;
        _missions[_missions.IndexOf(mission)] = other;
    }

    internal void RemoveMission(MissionInstanceModel mission) => _missions.Remove(mission);

    string GetDayName(string keySuffix) =>
        LocalizationManager.GetTranslation(
            $"WeeklyMissions/{$"{MissionsHelper.IndexToDayOfWeek(Index)}".ToLowerInvariant()}_{keySuffix}"
        );
}

/// <summary>Converts between days and their numbers in a week that begins on Monday.</summary>
static class MissionsHelper
{
    public const int DaysOfWeek = 7;
    public const int Sunday = 6;

    public static int DayOfWeekToIndex(DayOfWeek day) => ((int)day + DaysOfWeek - 1) % DaysOfWeek;

    public static DayOfWeek IndexToDayOfWeek(int index) => (DayOfWeek)((index + 1) % DaysOfWeek);
}
