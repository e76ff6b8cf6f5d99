using Newtonsoft.Json;

namespace Tolva2.World;

/// <summary>A country that is won at once by whoever does something in a match there, within some minutes.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class WorldV3ActiveQuestModel
{
    [JsonProperty("_cI"), JsonConverter(typeof(WorldAssetConverter))]
    public WorldV3CountryModel Country { get; init; } = null!;

    [JsonProperty("_tMI"), JsonConverter(typeof(WorldAssetConverter))]
    public WorldMapQuestTaskData TaskModel { get; init; } = null!;

    [JsonProperty("tI")]
    public WorldMapQuestActiveTaskData TaskInstance { get; init; } = null!;

    /// <summary>The order of countries was given when it was made.</summary>
    [JsonProperty("IGWFOE")]
    public bool IsGeneratedWhileFixedOrderEnabled { get; init; }

    [JsonProperty("iC")]
    public bool IsCompleted { get; set; }

    [JsonProperty("qSD")]
    public DateTime QuestStartDate
    {
        get;
        set => field = value.ToUniversalTime();
    }

    /// <summary>Each begins when it is made.</summary>
    [JsonProperty("iS")]
    internal bool IsStarted => true;

    public bool IsExpired => WorldClock.UtcNow - QuestStartDate > Duration;

    /// <summary>By nothing but the whole country.</summary>
    public bool IsInstantWin => TaskModel.Task == WorldMapQuestTasks.InstantWinQuest;

    /// <summary>Won, or too late.</summary>
    public bool IsOver => IsCompleted || IsExpired;

    public int RemainingSeconds =>
        Math.Max(0, (int)(QuestEndDate - WorldClock.UtcNow).TotalSeconds);

    /// <summary>Whole ones; negative while its time runs.</summary>
    public int HoursSinceExpired => (int)Math.Floor((WorldClock.UtcNow - QuestEndDate).TotalHours);

    /// <summary>What is to be done, in the player's language.</summary>
    public string Description => TaskModel.Describe(TaskInstance.RequiredCount);

    internal static TimeSpan Duration =>
        TimeSpan.FromMinutes(FeatureManager.Configuration.WorldV3.Config.QuestDurationMinutes);

    DateTime QuestEndDate => QuestStartDate + Duration;

    /// <summary>Nobody waits for the next one any more.</summary>
    public void ClearInterval() => QuestStartDate = DateTime.UnixEpoch;
}
