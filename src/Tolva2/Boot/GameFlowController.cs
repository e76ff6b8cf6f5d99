using Tolva2.Screens;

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

    /// <summary>Opens the home screen or, during a match, the settings. The settings pause the match.</summary>
    public static void OpenHomeScreenOrSettings()
    {
        switch (ServiceController.Get<GameFlowController>())
        {
            case { CurrentGameMode: null }:
                // The game is switching to another mode, so there is no home screen now.
                break;
            case { CurrentGameMode.IsInGame: true }:
                EventBus.FireSettingsClick();
                break;
            default:
                ServiceController.Get<HomeController>().Open();
                break;
        }
    }

    static void OnGameModeLoaded(IGameModeController mode) => IGameModeController.Current = mode;
}
