using Newtonsoft.Json;
using Tolva2.Sdk;

namespace Tolva2.WeeklyMissions;

/// <summary>How far the missions of a day are. The numbers are part of the saved state.</summary>
public enum DayStates
{
    Unset = 0,
    Claimed = 1,
    Current = 2,

    /// <summary>It has come, but an earlier one is not done yet.</summary>
    Available = 3,
    Locked = 4,
}

/// <summary>A day of the week with its missions, and a prize for having claimed them all.</summary>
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

    /// <summary>Monday is 0.</summary>
    [JsonProperty("_i")]
    public int Index { get; private set; }

    [JsonProperty("_s")]
    public DayStates State { get; internal set; }

    public IReadOnlyList<MissionInstanceModel> Missions => _missions;

    /// <summary>It has no missions yet, and nobody found out in vain that there are none.</summary>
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

    /// <summary>Those that can be claimed stand first.</summary>
    public IEnumerable<MissionInstanceModel> GetOrderedUnclaimedMissions() =>
        _missions
            .Where(mission => !mission.IsClaimed)
            .OrderByDescending(mission => mission.IsCompleted);

    internal void AddMission(MissionInstanceModel mission) => _missions.Add(mission);

    /// <summary>The new one brings what the old one would have brought.</summary>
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

/// <summary>Tells the days of a week of missions, which begins on Monday.</summary>
static class MissionsHelper
{
    public const int DaysOfWeek = 7;
    public const int Sunday = 6;

    public static int DayOfWeekToIndex(DayOfWeek day) => ((int)day + DaysOfWeek - 1) % DaysOfWeek;

    public static DayOfWeek IndexToDayOfWeek(int index) => (DayOfWeek)((index + 1) % DaysOfWeek);
}
