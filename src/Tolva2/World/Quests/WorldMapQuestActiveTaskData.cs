using Newtonsoft.Json;

namespace Tolva2.World;

/// <summary>The player's progress in the task of a quest.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class WorldMapQuestActiveTaskData
{
    [JsonProperty("T")]
    public WorldMapQuestTasks Task { get; init; }

    [JsonProperty("RC")]
    public int RequiredCount { get; init; }

    [JsonProperty("CC")]
    public int CurrentCount { get; set; }

    /// <summary>Whether the task is done. This stays true even if <see cref="CurrentCount"/> falls again.</summary>
    [JsonProperty("ICIPS")]
    public bool IsCompleted { get; set; }

    /// <summary>When the quest was offered. For the format, see <see cref="DateTime.ToFileTimeUtc"/>.</summary>
    [JsonProperty("QOD")]
    public long QuestOfferDate { get; init; }

    /// <summary>When the time for the quest runs out, in the same format as <see cref="QuestOfferDate"/>.</summary>
    [JsonProperty("QOED")]
    public long QuestOfferEndDate { get; init; }

    // The next three properties only exist because they belong to the format of saved quests. Their values never change.
    [JsonProperty("CI")]
    internal int CountryIndex => -1;

    [JsonProperty("IA")]
    internal bool IsApproved => true;

    [JsonProperty("IC")]
    internal bool IsClaimed => false;

    public float CompletedFraction =>
        IsCompleted ? 1 : Math.Clamp(CurrentCount / (float)Math.Max(1, RequiredCount), 0, 1);

    public void Reset() => (CurrentCount, IsCompleted) = (0, false);
}
