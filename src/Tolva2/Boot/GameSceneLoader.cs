namespace Tolva2.Boot;

/// <summary>Knows the service controllers of all loaded scenes and starts those that wait for the game.</summary>
public static class GameSceneLoader
{
    static readonly List<AbstractChildServiceController> Controllers = [];

    public static void RegisterServiceController(AbstractChildServiceController controller) =>
        Controllers.Add(controller);

    public static void UnregisterServiceController(AbstractChildServiceController controller) =>
        Controllers.Remove(controller);

    /// <summary>
    /// Registers the services of every controller before any of them is initialised. Each controller has a frame to itself, so that
    /// the loading screen goes on.
    /// </summary>
    public static async Task InitializeServices()
    {
        var controllers = Controllers.ToArray();
        foreach (var controller in controllers)
            Safely.Run(controller.InitializeSelf, $"The start of {controller}");
        foreach (var controller in controllers)
        {
            Safely.Run(controller.InitializeChildren, $"The start of {controller}");
            await Wait.NextFrame;
        }
    }

    /// <summary>Takes the whole game down and starts it again from what is stored.</summary>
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
