using System.Runtime.Serialization;
using Newtonsoft.Json;
using Tolva2.Missions;
using Tolva2.Skins;

namespace Tolva2.WeeklyMissions;

/// <summary>A mission of a day, or a challenge that unlocks a skin, with the player's progress and the prize.</summary>
public sealed class MissionInstanceModel : MissionProgress
{
    [JsonProperty("_mId")]
    string _missionId = "";

    [JsonProperty("IC")]
    public bool IsClaimed { get; internal set; }

    [JsonProperty("_PC")]
    public CurrencyAmount? PrizeCurrency { get; internal set; }

    [JsonProperty("_mCM")]
    public MissionSingleConfigModel MissionConfigModel { get; private set; } = new();

    [JsonConstructor]
    MissionInstanceModel() { }

    public MissionInstanceModel(MissionSingleConfigModel entry)
    {
        Configure(entry);
        if (entry.CurrencyPrizePlacementId != "")
            PrizeCurrency = WeeklyMissions.MissionConfigModel.GetPrize(
                entry.CurrencyPrizePlacementId
            );
    }

    /// <summary>The skin that a challenge unlocks, or null for a mission of a day.</summary>
    public SkinModel? PrizeSkin =>
        MissionConfigModel.SkinPrizeId is { Length: > 0 } id
            ? ServiceController.Get<SkinController>().GetSkinById(id)
            : null;

    /// <summary>Whether the game still has this kind of mission. An older version may have saved the mission.</summary>
    internal bool IsKindKnown => Mission is not null;

    public bool IsMeetRequirements() =>
        Mission.Requirements.All(requirement => requirement.IsMet(TargetActual));

    /// <summary>
    /// Changes the configuration of the mission, but keeps the player's progress. If there is some, the target stays too, unless
    /// it is above the new maximum.
    /// </summary>
    internal void Configure(MissionSingleConfigModel entry)
    {
        var hasBegun = _missionId == entry.MissionId && CurrentActual > 0;
        MissionConfigModel = entry;
        _missionId = entry.MissionId;
        Mission = MissionModel.Find(_missionId)!;
        if (!hasBegun || TargetActual > entry.MaxValue)
            TargetActual = entry.RollTarget();
    }

    [OnDeserialized]
    void RestoreMissionModel(StreamingContext context) => Mission = MissionModel.Find(_missionId)!;
}
