using Tolva2.Boot;

namespace Tolva2.Stage;

/// <summary>What stands on the stage: the game, or one scene of ours.</summary>
static class Performance
{
    public static void Begin(Options options)
    {
        Yard.Register();
        WorldGallery.Register();
        MapGallery.Register();
        GlobeGallery.Register();
        CaptureGallery.Register();
        KitGallery.Register();
        EventGallery.Register();
        SkinGallery.Register();
        SeasonGallery.Register();
        MatchTrial.Register();
        MatchReport.Register();
        ProgressReport.Register();
        MenuTrial.Register();
        GameScenes.Register();
        var scene = options.Scene ?? GameScenes.Preloader;
        if (!Scenes.IsRegistered(scene))
            throw new StageException($"There is no scene '{scene}'");
        if (options.Window is { } size)
            VirtualScreen.OpenWindow(size);
        Scenes.SwitchTo(scene).Forget($"The scene '{scene}'");
    }

    public static void Frame(double seconds)
    {
        if (GameWindow.IsOpen)
            GameWindow.RunFrame(seconds);
        else
            GameLoop.RunFrame(seconds);
    }

    public static void End()
    {
        GameLoop.Shutdown();
        GameWindow.Close();
    }

    public static async Task Shot(string file)
    {
        if (!GameWindow.IsOpen)
            throw new StageException($"A shot needs --window");
        GameWindow.RequestScreenshot(file);
        await Wait.NextFrame;
        await Wait.NextFrame;
    }
}
