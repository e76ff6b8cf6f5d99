namespace Tolva2.Boot;

/// <summary>Owns the state machine of the game, and keeps track of the current game mode.</summary>
public sealed class GameFlowController : IService, IDisposable
{
    public GameFSM GameFsm { get; } = new();

    /// <inheritdoc cref="IGameModeController.Current"/>
    public IGameModeController? CurrentGameMode => IGameModeController.Current;

    public void OnServiceInitialize()
    {
        EventBus.GameModeLoaded += OnGameModeLoaded;
        EventBus.GameReloadRequested += GameSceneLoader.ReloadGame;
        GameFsm.Push<LoadGameState>();
    }

    public void Dispose()
    {
        EventBus.GameModeLoaded -= OnGameModeLoaded;
        EventBus.GameReloadRequested -= GameSceneLoader.ReloadGame;
        IGameModeController.Current = null;
        GameFsm.Dispose();
    }

    static void OnGameModeLoaded(IGameModeController mode) => IGameModeController.Current = mode;
}
