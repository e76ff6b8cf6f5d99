using Tolva2.Match;

namespace Tolva2.Boot;

/// <summary>Owns the states of the game and knows which mode is played.</summary>
public sealed class GameFlowController : IService, IDisposable
{
    public GameFSM GameFsm { get; } = new();

    /// <summary>The mode that can be played; nothing before the first, and between two of them.</summary>
    public IGameModeController? CurrentGameMode
    {
        get => field.OrNull();
        private set;
    }

    public void OnServiceInitialize()
    {
        EventBus.GameModeLoaded += OnGameModeLoaded;
        EventBus.GameReloadWanted += GameSceneLoader.ReloadGame;
        GameFsm.Push<LoadGameState>();
    }

    public void Dispose()
    {
        EventBus.GameModeLoaded -= OnGameModeLoaded;
        EventBus.GameReloadWanted -= GameSceneLoader.ReloadGame;
        GameFsm.Dispose();
    }

    void OnGameModeLoaded(IGameModeController mode) => CurrentGameMode = mode;
}
