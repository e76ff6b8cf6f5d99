using Tolva2.Cloud;
using Tolva2.Journey;
using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>
/// Turns the boot scene into a game that can be played. It stays at the bottom of the stack, so that its scenes stay while
/// the modes of the game come and go.
/// </summary>
public sealed class LoadGameState : FSMState
{
    /// <summary>How long whoever is signed in waits for the time. It is taken over later too.</summary>
    const double MaxTimeSyncSeconds = 1;

    readonly List<Scene> _scenes = [];

    public override async Task OnEnter()
    {
        var clock = ServiceController.Get<ITimeController>();
        clock.StartSync();
        List<SceneLoad> loads =
        [
            Scenes.Load(GameScenes.ProjectScope),
            Scenes.Load(GameScenes.UI),
            Scenes.Load(GameScenes.Main),
        ];
        await WaitUntilTrue(() => FeatureManager.IsInitialized && StartupPreloader.IsCompleted);
        if (UpdateAvailableController.IsVersionOutdated)
            await ServiceController.Get<UpdateAvailableController>().ShowPopup();
        JourneyController.ReadIsEnabledFromConfiguration();
        loads.Insert(
            1,
            Scenes.Load(JourneyController.IsEnabled ? GameScenes.Journey : GameScenes.World)
        );

        var save = ServiceController.Get<DataSavingController>();
        save.Initialize();
        // Now the server is known, and the first try may have failed while the player read about an update.
        if (clock.IsUnavailable)
            clock.StartSync();
        var end = Clock.RealTime + (save.IsLoggedIn ? MaxTimeSyncSeconds : 0);
        await WaitUntilTrue(() =>
            (clock.IsSynced || clock.IsUnavailable || Clock.RealTime >= end)
            && (save.IsReady || save.IsUnavailable)
        );

        // Services start in this order, and the map builds on those of the main scene.
        foreach (var load in loads.AsEnumerable().Reverse())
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

    /// <summary>What is true already costs the player no frame.</summary>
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

    /// <summary>Starts the game, now or when the connection is back.</summary>
    static void StartGameWhenConnected()
    {
        var gate = ServiceController.Get<FlightModeController>();
        if (gate.TryStartGame(StartGame))
            return;
        gate.RegisterToInGameDisconnection(() =>
        {
            gate.UnregisterFromInGameDisconnection();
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
