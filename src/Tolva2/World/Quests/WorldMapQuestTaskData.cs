using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>What a quest can ask for. Stored quests know it by the number.</summary>
public enum WorldMapQuestTasks
{
    Undefined = 0,
    KillNumberOfEnemies = 1,

    /// <summary>In percent of the arena.</summary>
    CaptureTerritory = 2,
    UseXTimesColorPump = 3,
    GetXCoins = 4,
    FindAndUseAFeverPowerup = 5,
    FindAndUseADefencePowerup = 6,
    FindAndUseAEaglePowerup = 7,

    /// <summary>In seconds, without coming home.</summary>
    StayOutsideOfTheTerritory = 8,
    BecomeTheKing = 9,
    KillTheKing = 10,
    DoubleKill = 11,
    TripleKill = 12,

    /// <summary>The whole country in one match, in percent.</summary>
    InstantWinQuest = 13,
}

/// <summary>Something that a quest can ask for, and how much of it.</summary>
public sealed record WorldMapQuestTaskData
{
    const string CountParameter = "WORLD_QUEST_PARAMETER";

    [JsonConverter(typeof(StringEnumConverter))]
    public required WorldMapQuestTasks Task { get; init; }

    /// <summary>The least that is asked for.</summary>
    public int Min { get; init; } = 1;

    /// <summary>Never asked for, unless it is the same as the least.</summary>
    public int Max { get; init; } = 1;

    public bool IsVisibleDuringGameplay { get; init; } = true;

    public bool IsVisibleDuringRevive { get; init; } = true;

    public bool IsMeasuredInPercent =>
        Task is WorldMapQuestTasks.CaptureTerritory or WorldMapQuestTasks.InstantWinQuest;

    /// <summary>What is to be done, in the player's language.</summary>
    public string Describe(int requiredCount)
    {
        LocalizationParametersController.SetParameter(CountParameter, $"{requiredCount}");
        return LocalizationManager.GetTranslation($"{Task}");
    }
}
