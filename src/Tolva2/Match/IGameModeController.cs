using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>
/// What runs the matches of a mode. When one starts, stands still and ends is told to everybody by the <see cref="EventBus"/>.
/// </summary>
public interface IGameModeController
{
    bool IsInGame { get; }

    bool IsStarted { get; }

    bool IsPaused { get; }

    /// <summary>The character of who plays; nothing while it is not in the arena.</summary>
    PlayerBase? MainPlayer { get; }

    /// <summary>All land in the arena.</summary>
    IReadOnlyList<ZoneBase> Land { get; }

    /// <summary>How long this match has run.</summary>
    float MatchDurationInSeconds { get; }

    void OnGameModeLoaded();
}
