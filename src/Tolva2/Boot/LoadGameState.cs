using Tolva2.Cloud;
using Tolva2.Journey;
using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>
/// State that loads the scenes that all game modes need, and then starts the game. It stays at the bottom of the stack, so that
/// these scenes remain loaded.
/// </summary>
public sealed class LoadGameState : FSMState
{
    /// <summary>How long a player who is signed in waits for the time from the server. It may still arrive later.</summary>
    const double MaxTimeSyncSeconds = 1;

    readonly List<Scene> _scenes = [];

    public override async Task OnEnter()
    {
        var clock = ServiceController.Get<ITimeController>();
        clock.StartSync();
        var project = Scenes.Load(GameScenes.ProjectScope);
        var ui = Scenes.Load(GameScenes.UI);
        var main = Scenes.Load(GameScenes.Main);
        await WaitUntilTrue(() => FeatureManager.IsInitialized && StartupPreloader.IsCompleted);
        if (UpdateAvailableController.IsVersionOutdated)
            await ServiceController.Get<UpdateAvailableController>().ShowPopup();
        JourneyController.ReadIsEnabledFromConfiguration();
        var map = Scenes.Load(JourneyController.IsEnabled ? GameScenes.Journey : GameScenes.World);

        var save = ServiceController.Get<DataSavingController>();
        save.Initialize();
        // Try again if there was no answer: the player may have read about an update for a while, and the account's server is
        // known only now.
        if (clock.IsUnavailable)
            clock.StartSync();
        var end = Clock.RealTime + (save.IsLoggedIn ? MaxTimeSyncSeconds : 0);
        await WaitUntilTrue(() =>
            (clock.IsSynced || clock.IsUnavailable || Clock.RealTime >= end)
            && (save.IsReady || save.IsUnavailable)
        );

        // Services start in the order in which their scenes are activated. Those of the map need those of the main scene.
        foreach (var load in (SceneLoad[])[main, ui, map, project])
        {
            _scenes.Add(await load.Activate());
            await Wait.NextFrame;
        }
        ActivateMainScene();
        StartGameWhenConnected();
    }

    public override Task OnEnable()
    {
        ActivateMainScene();
        return Task.CompletedTask;
    }

    public override async Task OnExit()
    {
        await Task.WhenAll(_scenes.Select(Scenes.Unload));
        _scenes.Clear();
    }

    /// <summary>Waits until the condition is true. If it already is, continues in the same frame.</summary>
    static async Task WaitUntilTrue(Func<bool> condition)
    {
        if (!condition())
            await Wait.Until(condition);
    }

    void ActivateMainScene()
    {
        if (_scenes.Find(scene => scene.Name == GameScenes.Main) is { } main)
            Scenes.Active = main;
    }

    /// <summary>Starts the game. If a required network is missing, waits until it is back.</summary>
    static void StartGameWhenConnected()
    {
        var network = ServiceController.Get<FlightModeController>();
        if (network.TryStartGame(StartGame))
            return;
        network.RegisterToInGameDisconnection(() =>
        {
            network.UnregisterFromInGameDisconnection();
            StartGameWhenConnected();
        });
    }

    static void StartGame() =>
        ServiceController
            .Get<GameFlowController>()
            .GameFsm.Push<DefaultGameplayState>(
                new DefaultGameplayStateProperties { IsGameLoadingSequence = true }
            );
}
