using Newtonsoft.Json;

namespace Tolva2.World;

/// <summary>
/// Quest in a country of the world map. The player conquers the country at once by completing a task in a match there. The offer
/// ends after some minutes.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class WorldV3ActiveQuestModel
{
    [JsonProperty("_cI"), JsonConverter(typeof(WorldAssetConverter))]
    public required WorldV3CountryModel Country { get; init; }

    [JsonProperty("_tMI"), JsonConverter(typeof(WorldAssetConverter))]
    public required WorldMapQuestTaskData TaskModel { get; init; }

    [JsonProperty("tI")]
    public required WorldMapQuestActiveTaskData TaskInstance { get; init; }

    /// <summary>Whether the countries had a fixed order when the quest was created.</summary>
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

    /// <summary>Always true, because a quest starts when it is created. Part of the format of saved quests.</summary>
    [JsonProperty("iS")]
    internal bool IsStarted => true;

    public bool IsExpired => WorldClock.UtcNow - QuestStartDate > Duration;

    /// <summary>Whether the task is to fill the whole country in one match.</summary>
    public bool IsInstantWin => TaskModel.Task == WorldMapQuestTasks.InstantWinQuest;

    public bool IsOver => IsCompleted || IsExpired;

    public int RemainingSeconds =>
        Math.Max(0, (int)(QuestEndDate - WorldClock.UtcNow).TotalSeconds);

    /// <summary>Full hours since the time for the quest ran out. Negative before that.</summary>
    public int HoursSinceExpired => (int)Math.Floor((WorldClock.UtcNow - QuestEndDate).TotalHours);

    /// <summary>The task of the quest in the player's language, for example "Knock out 5 rivals".</summary>
    public string Description => TaskModel.Describe(TaskInstance.RequiredCount);

    internal static TimeSpan Duration =>
        TimeSpan.FromMinutes(FeatureManager.Configuration.WorldV3.Config.QuestDurationMinutes);

    DateTime QuestEndDate => QuestStartDate + Duration;

    /// <summary>Makes the quest look very old, so that the next quest can be created immediately.</summary>
    public void ClearInterval() => QuestStartDate = DateTime.UnixEpoch;
}
