using Newtonsoft.Json;

namespace Tolva2.World;

/// <summary>How far the player is with what a quest asks for.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class WorldMapQuestActiveTaskData
{
    [JsonProperty("T")]
    public WorldMapQuestTasks Task { get; init; }

    [JsonProperty("RC")]
    public int RequiredCount { get; init; }

    [JsonProperty("CC")]
    public int CurrentCount { get; set; }

    /// <summary>Once reached it stays so, even if the count falls again.</summary>
    [JsonProperty("ICIPS")]
    public bool IsCompleted { get; set; }

    /// <summary>When the quest was offered and when that ends, as file times.</summary>
    [JsonProperty("QOD")]
    public long QuestOfferDate { get; init; }

    [JsonProperty("QOED")]
    public long QuestOfferEndDate { get; init; }

    // The same for every quest of the map, for whoever else reads the document.
    [JsonProperty("CI")]
    internal int CountryIndex => -1;

    [JsonProperty("IA")]
    internal bool IsApproved => true;

    [JsonProperty("IC")]
    internal bool IsClaimed => false;

    /// <summary>From 0 to 1.</summary>
    public float CompletedFraction =>
        IsCompleted ? 1 : Math.Clamp(CurrentCount / (float)Math.Max(1, RequiredCount), 0, 1);

    public void Reset() => (CurrentCount, IsCompleted) = (0, false);
}
