namespace Tolva2.Core;

public enum GameMode : byte
{
    Default = 0,
    TeamBattle = 1,
}

/// <summary>What runs the matches of a mode.</summary>
public interface IGameModeController
{
    bool IsInGame { get; }

    bool IsStarted { get; }

    bool IsPaused { get; }

    void OnGameModeLoaded();
}
