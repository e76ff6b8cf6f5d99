using Tolva2.Boot;

namespace Tolva2.Stage;

/// <summary>Starts the game or one of the test scenes, runs its frames, and takes screenshots.</summary>
static class GameHost
{
    public static void StartScene(RunOptions options)
    {
        MinimalTestScene.Register();
        ArenaGallery.Register();
        MapGallery.Register();
        GlobeGallery.Register();
        CountryGallery.Register();
        LandCaptureGallery.Register();
        GroundGallery.Register();
        UiKitGallery.Register();
        EventButtonsGallery.Register();
        SkinGallery.Register();
        MatchScene.Register();
        MatchStateReport.Register();
        PlayerProgressReport.Register();
        HomeScreenScenes.Register();
        GameScenes.Register();
        var scene = options.Scene ?? GameScenes.Preloader;
        if (!Scenes.IsRegistered(scene))
            throw new StageException($"There is no scene '{scene}'");
        if (options.WindowSize is { } size)
            VirtualDisplay.OpenGameWindow(size);
        Scenes.SwitchTo(scene).Forget($"The scene '{scene}'");
    }

    public static void RunFrame(double seconds)
    {
        if (GameWindow.IsOpen)
            GameWindow.RunFrame(seconds);
        else
            GameLoop.RunFrame(seconds);
    }

    public static void ShutDown()
    {
        GameLoop.Shutdown();
        GameWindow.Close();
    }

    public static async Task TakeScreenshot(string file)
    {
        RequireWindow();
        GameWindow.RequestScreenshot(file);
        await Wait.NextFrame;
        await Wait.NextFrame;
    }

    /// <summary>Ends the script with an error if there is no window that screenshots could show.</summary>
    public static void RequireWindow()
    {
        if (!GameWindow.IsOpen)
            throw new StageException("Screenshots need the option --window");
    }
}
