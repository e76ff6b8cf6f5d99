using Tolva2.Match;
using Tolva2.Screens;

namespace Tolva2.Boot;

/// <summary>Owns the states of the game and knows which mode is played.</summary>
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

    /// <summary>Leads home. A running match is not left that way: there the settings open, and the time stands still.</summary>
    public static void OpenHomeScreenOrSettings()
    {
        switch (ServiceController.TryGet<GameFlowController>())
        {
            case { CurrentGameMode: null }:
                // On the way from one mode to the next there is no home.
                break;
            case { CurrentGameMode.IsInGame: true }:
                EventBus.FireSettingsClick();
                break;
            default:
                ServiceController.TryGet<HomeController>()?.Open();
                break;
        }
    }

    static void OnGameModeLoaded(IGameModeController mode) => IGameModeController.Current = mode;
}
