namespace Tolva2.World;

/// <summary>What quests ask for, and where they lead.</summary>
public sealed record QuestTable
{
    static readonly Lazy<QuestTable> Loaded = new(static () =>
        DataFiles.Load<QuestTable>("quests.json")
    );

    public static QuestTable Instance => Loaded.Value;

    /// <summary>Each quest asks for the next of these.</summary>
    public required IReadOnlyList<WorldMapQuestTaskData> Quests { get; init; }

    /// <summary>Asked for in their place while there are missions.</summary>
    public required WorldMapQuestTaskData InstantWinQuest { get; init; }

    /// <summary>Squared, in units of the map.</summary>
    public float MinDistanceFromPlayerCountry { get; init; }

    /// <summary>By their codes.</summary>
    public IReadOnlyList<string> ExcludeCountries { get; init; } = [];

    public IEnumerable<WorldMapQuestTaskData> AllQuests => [.. Quests, InstantWinQuest];
}
