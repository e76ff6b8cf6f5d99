using Tolva2.Match;

namespace Tolva2.Core;

/// <summary>
/// Runs the matches of one game mode. Other code uses this interface if it does not matter which mode that is.
/// <see cref="EventBus"/> raises events when a match starts, pauses or ends.
/// </summary>
public interface IGameModeController
{
    /// <summary>The game mode that is loaded now. Null before the first one, and while the game switches modes.</summary>
    static IGameModeController? Current
    {
        get => field.AliveOrNull();
        set;
    }

    bool IsInGame { get; }

    bool IsStarted { get; }

    /// <summary>
    /// Whether everybody in the arena stands still. To change this, call PauseGame or ResumeGame, which also raise an event.
    /// </summary>
    bool IsPaused { get; set; }

    /// <summary>The player's character, or null if it is not in the arena.</summary>
    PlayerBase? MainPlayer { get; }

    IReadOnlyList<PlayerBase> Characters { get; }

    IReadOnlyList<ZoneBase> Zones { get; }

    float MatchDurationInSeconds { get; }

    void OnGameModeLoaded();
}

/// <summary>Pauses and resumes matches in any game mode, and raises the event for that.</summary>
public static class GameModePauseExtensions
{
    public static void PauseGame(this IGameModeController mode) => SetPaused(mode, true);

    public static void ResumeGame(this IGameModeController mode) => SetPaused(mode, false);

    static void SetPaused(IGameModeController mode, bool isPaused)
    {
        mode.IsPaused = isPaused;
        EventBus.FireGamePausedResumedAllModes(isPaused);
    }
}
