using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>
/// Kinds of tasks that a quest can have. Saved quests contain the names and the numbers, so neither must change.
/// </summary>
public enum WorldMapQuestTasks
{
    Undefined = 0,
    KillNumberOfEnemies = 1,

    /// <summary>Own the required percentage of the arena.</summary>
    CaptureTerritory = 2,
    UseXTimesColorPump = 3,
    GetXCoins = 4,
    FindAndUseAFeverPowerup = 5,
    FindAndUseADefencePowerup = 6,
    FindAndUseAEaglePowerup = 7,

    /// <summary>Stay outside the own land for the required number of seconds without a break.</summary>
    StayOutsideOfTheTerritory = 8,
    BecomeTheKing = 9,
    KillTheKing = 10,
    DoubleKill = 11,
    TripleKill = 12,

    /// <summary>Fill the whole country in one match. The required count is 100 percent.</summary>
    InstantWinQuest = 13,
}

/// <summary>Task that a quest can have, with a range for the count that it requires, such as the number of kills.</summary>
public sealed record WorldMapQuestTaskData
{
    const string CountParameter = "WORLD_QUEST_PARAMETER";

    [JsonConverter(typeof(StringEnumConverter))]
    public required WorldMapQuestTasks Task { get; init; }

    /// <summary>The smallest count that the task can require.</summary>
    public int Min { get; init; } = 1;

    /// <summary>
    /// Upper limit of the required count. The limit itself is never required, unless it equals <see cref="Min"/>.
    /// </summary>
    public int Max { get; init; } = 1;

    public bool IsVisibleDuringGameplay { get; init; } = true;

    public bool IsVisibleDuringRevive { get; init; } = true;

    public bool IsMeasuredInPercent =>
        Task is WorldMapQuestTasks.CaptureTerritory or WorldMapQuestTasks.InstantWinQuest;

    /// <summary>Returns the task in the player's language, for example "Knock out 5 rivals".</summary>
    public string Describe(int requiredCount)
    {
        LocalizationParametersController.SetParameter(CountParameter, $"{requiredCount}");
        return LocalizationManager.GetTranslation($"{Task}");
    }
}
