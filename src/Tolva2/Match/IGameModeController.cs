namespace Tolva2.Match;

/// <summary>
/// What runs the matches of a mode, and what others may ask of the running one, whatever it is. When one starts, stands still and ends
/// is told to everybody by the <see cref="EventBus"/>.
/// </summary>
public interface IGameModeController
{
    /// <summary>The mode that can be played; nothing before the first, and between two of them.</summary>
    static IGameModeController? Current
    {
        get => field.AliveOrNull();
        set;
    }

    bool IsInGame { get; }

    bool IsStarted { get; }

    /// <summary>Nobody in the arena moves. <see cref="GameModePauseExtensions"/> changes it, and tells everybody.</summary>
    bool IsPaused { get; set; }

    /// <summary>The character of who plays; nothing while it is not in the arena.</summary>
    PlayerBase? MainPlayer { get; }

    /// <summary>Who is in the arena.</summary>
    IReadOnlyList<PlayerBase> Characters { get; }

    /// <summary>All land in the arena.</summary>
    IReadOnlyList<ZoneBase> Zones { get; }

    /// <summary>How long this match has run.</summary>
    float MatchDurationInSeconds { get; }

    void OnGameModeLoaded();
}

/// <summary>Lets a match of any mode stand still, and go on.</summary>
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
