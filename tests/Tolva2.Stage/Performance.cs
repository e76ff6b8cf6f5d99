namespace Tolva2.Stage;

/// <summary>What stands on the stage: the game, or one scene of ours.</summary>
static class Performance
{
    public static void Begin(Options options)
    {
        Yard.Register();
        if (options.Scene is null)
            throw new StageException("There is no game yet; name a scene with --scene");
        if (!Scenes.IsKnown(options.Scene))
            throw new StageException($"There is no scene '{options.Scene}'");
        Scenes.LoadOnly(options.Scene).Forget($"The scene '{options.Scene}'");
    }

    public static void Frame(double seconds) => GameLoop.Frame(seconds);

    public static void End() => GameLoop.Shutdown();

    public static void Shot(string file) => throw new StageException($"{file} needs --window");
}
