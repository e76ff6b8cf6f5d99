using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>Switches between game modes, opens the screens of the nav bar, and sets the frame rate.</summary>
public sealed class GameManager : IService, IDisposable
{
    const int MaxFrameRate = 144;
    const int CappedFrameRate = 30;
    const float MaxRoughTimeStep = 0.035f;

    public GameMode CurrentGameMode { get; private set; }

    static GameplayConfig Config => FeatureManager.Configuration.Gameplay.Config;

    public void OnServiceInitialize()
    {
        ServiceController.Get<NavBarController>().Navigate += OnNavigateScreen;
        EventBus.GameModeRequested += OnGameModeRequested;
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.GameFinishedAllModes += OnGameFinished;
        ServiceController.Get<FlightModeController>().RegisterToInGameDisconnection();
        ZandorHalvex.OnGameInteractable();
    }

    public void Dispose()
    {
        EventBus.GameModeRequested -= OnGameModeRequested;
        EventBus.GameStartedAllModes -= OnGameStarted;
        EventBus.GameFinishedAllModes -= OnGameFinished;
        if (ServiceController.TryGet<NavBarController>() is { } navBar)
            navBar.Navigate -= OnNavigateScreen;
    }

    /// <summary>
    /// Switches to another game mode. All modes but the normal one start with a match, so they need a network if matches do.
    /// </summary>
    void OnGameModeRequested(GameMode mode, Action? onTransitionInCompleted)
    {
        if (mode == GameMode.Default)
            SwitchGameMode();
        else
            ServiceController.Get<FlightModeController>().TryStartGame(SwitchGameMode);

        void SwitchGameMode() => SetGameModeWithTransition(mode, onTransitionInCompleted);
    }

    /// <summary>Ends the current game mode and starts another one, behind a transition.</summary>
    /// <param name="onTransitionInCompleted">Called when the new mode is loaded, just before it becomes visible.</param>
    public void SetGameModeWithTransition(GameMode mode, Action? onTransitionInCompleted = null)
    {
        if (mode == CurrentGameMode)
            return;
        CurrentGameMode = mode;
        var states = ServiceController.Get<GameFlowController>().GameFsm;
        states.PopState();
        var properties = new DefaultGameplayStateProperties
        {
            OnTransitionInCompleted = onTransitionInCompleted,
        };
        switch (mode)
        {
            case GameMode.TeamBattle:
                states.Push<TeamBattleState>(properties);
                break;
            case GameMode.BattleRoyale:
                states.Push<BattleRoyaleState>(properties);
                break;
            default:
                states.Push<DefaultGameplayState>(properties);
                break;
        }
    }

    void OnGameStarted(GameMode gameMode) => SetTargetFrameRate(isGameplayActive: true);

    void OnGameFinished(GameMode gameMode) => SetTargetFrameRate(isGameplayActive: false);

    /// <summary>Applies the configured frame rate, which may be lower in menus than in a match.</summary>
    public static void SetTargetFrameRate(bool isGameplayActive)
    {
        var isCapped = Config.CapFPS || (Config.UICapFPS && !isGameplayActive);
        GameWindow.EnableVSync(isCapped ? CappedFrameRate : MaxFrameRate);
        Clock.MaxPhysicsStepSeconds = Config.SmoothTimestep
            ? Clock.DefaultMaxPhysicsStepSeconds
            : MaxRoughTimeStep;
    }

    /// <summary>Opens the screen of the tab that the player has clicked.</summary>
    static void OnNavigateScreen(
        string? previousName,
        string newName,
        UISlideTransitionParams transition
    ) =>
        ServiceController
            .Get<NavBarController>()
            .Tabs.First(tab => tab.Object.IsActive && tab.Set.Name == newName)
            .Set.Open(transition);
}
