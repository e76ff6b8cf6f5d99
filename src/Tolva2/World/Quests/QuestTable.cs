namespace Tolva2.World;

/// <summary>Table of the tasks that quests can have, with rules for the countries in which they take place.</summary>
public sealed record QuestTable
{
    static readonly Lazy<QuestTable> LazyInstance = new(static () =>
        DataFiles.Load<QuestTable>("quests.json")
    );

    public static QuestTable Instance => LazyInstance.Value;

    /// <summary>Tasks of the quests. Each new quest gets the next one in this list.</summary>
    public required IReadOnlyList<WorldMapQuestTaskData> Quests { get; init; }

    /// <summary>
    /// Task to win the whole country in one match. While there are weekly missions, it replaces the <see cref="Quests"/>, which
    /// are too similar to the missions.
    /// </summary>
    public required WorldMapQuestTaskData InstantWinQuest { get; init; }

    /// <summary>
    /// Square of the minimum distance on the map from a quest's country to the player's countries. Nearer countries get a quest
    /// only if no others are left.
    /// </summary>
    public float MinDistanceFromPlayerCountry { get; init; }

    /// <summary>Codes of countries without quests. They are too large to be filled in one match.</summary>
    public IReadOnlyList<string> ExcludeCountries { get; init; } = [];

    public IEnumerable<WorldMapQuestTaskData> AllQuests => [.. Quests, InstantWinQuest];
}
