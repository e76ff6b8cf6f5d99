using System.Runtime.Serialization;
using Newtonsoft.Json;
using Tolva2.Missions;
using Tolva2.Skins;

namespace Tolva2.WeeklyMissions;

/// <summary>One mission of a day, or a challenge, with what it brings.</summary>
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

    /// <summary>What a challenge unlocks.</summary>
    public SkinModel? PrizeSkin =>
        MissionConfigModel.SkinPrizeId is { Length: > 0 } id
            ? ServiceController.TryGet<SkinController>()?.GetSkinById(id)
            : null;

    /// <summary>The game knows this kind of mission, which a saved one may have outlived.</summary>
    internal bool HasMissionModel => Mission is not null;

    public bool IsMeetRequirements() =>
        Mission.Requirements.All(requirement => requirement.IsMet(TargetActual));

    /// <summary>Takes a new target, and keeps what was counted.</summary>
    internal void Configure(MissionSingleConfigModel entry)
    {
        MissionConfigModel = entry;
        _missionId = entry.MissionId;
        Mission = MissionModel.Find(_missionId)!;
        TargetActual = entry.RollTarget();
    }

    [OnDeserialized]
    void RestoreMissionModel(StreamingContext context) => Mission = MissionModel.Find(_missionId)!;
}
