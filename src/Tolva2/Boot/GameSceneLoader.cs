namespace Tolva2.Boot;

/// <summary>Starts the services of scenes that have been loaded, and restarts the whole game.</summary>
public static class GameSceneLoader
{
    /// <summary>
    /// Registers the services of all scenes, and then initialises them, so that they can find each other. Waits for a frame after
    /// each scene, so that the loading screen keeps moving.
    /// </summary>
    public static async Task InitializeServices()
    {
        var controllers = AbstractChildServiceController.All.ToArray();
        foreach (var controller in controllers)
            Safely.Run(controller.InitializeSelf, $"The start of {controller}");
        foreach (var controller in controllers)
        {
            Safely.Run(controller.InitializeChildren, $"The start of {controller}");
            await Wait.NextFrame;
        }
    }

    /// <summary>Unloads the whole game and starts it again, for example with the progress from the player's account.</summary>
    public static void ReloadGame() => ReloadGameAsync().Forget("The new start of the game");

    static async Task ReloadGameAsync()
    {
        Log.Info($"Reloading game scenes started, frame {Clock.FrameNumber}");
        Scenes.Active = Scenes.Create("TemporaryScene");
        UILoadingScreenView.Show();
        await ServiceController.Get<GameFlowController>().GameFsm.ClearStateStack();
        foreach (var survivor in Scenes.PersistentObjects.ToArray())
            survivor.Destroy();
        await Wait.NextFrame;
        EventBus.ResetAllEvents();
        FeatureManager.Reset();
        GC.Collect();
        await Scenes.SwitchTo(GameScenes.Preloader);
    }
}
