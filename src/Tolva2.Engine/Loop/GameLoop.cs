namespace Tolva2.Engine;

/// <summary>One frame of the game, in the order that everything relies on.</summary>
public static class GameLoop
{
    static readonly List<Action> AfterFrameActions = [];

    /// <summary>Moves the game on by a frame that lasted so many seconds.</summary>
    public static void RunFrame(double elapsedSeconds)
    {
        Clock.BeginFrame(elapsedSeconds);
        MainThread.RunPostedActions();
        Input.BeginFrame();
        while (Clock.TryBeginPhysicsStep())
        {
            Lifecycle.CallStartHooks();
            HookList.Steps.RunHooks();
            PhysicsWorld.RunStep();
        }
        PointerRouter.Update();
        MenuFocus.Update();
        ButtonHighlighter.Update();
        Lifecycle.CallStartHooks();
        HookList.Updates.RunHooks();
        Coroutines.Update();
        MainThread.RunContinuations();
        Tweens.Update();
        HookList.LateUpdates.RunHooks();
        UserInterface.Update();
        Coroutines.ResumeAtEndOfFrame();
        PendingWait.ResumeAtEndOfFrame();
        Lifecycle.CleanUpDestroyedObjects();
        Renderer.Draw();
        AudioDevice.Update();
        Rumble.Update();
        RunAfterFrameActions();
    }

    /// <summary>Adds a step at the very end of each frame, after drawing.</summary>
    public static void AddAfterFrameAction(Action action) => AfterFrameActions.Add(action);

    public static void RemoveAfterFrameAction(Action action) => AfterFrameActions.Remove(action);

    /// <summary>Ends the game in order: notice, then the hooks of everything that lives.</summary>
    public static void Shutdown()
    {
        App.RaiseQuitting();
        App.WaitForExitTasks();
        Scenes.DestroyEverything();
        Preferences.SaveAndWait();
        Reset();
    }

    internal static void Reset()
    {
        HookList.Updates.Clear();
        HookList.LateUpdates.Clear();
        HookList.Steps.Clear();
        Lifecycle.Reset();
        PhysicsWorld.Reset();
        Coroutines.Reset();
        Tweens.Reset();
        MainThread.Reset();
        Scenes.Reset();
        Assets.Reset();
        UserInterface.Reset();
        Camera.Reset();
        Visual.Reset();
        Light.Reset();
        Input.Reset();
        Pad.Reset();
        Sounds.Reset();
        Rumble.Stop();
        Localization.Reset();
        App.Reset();
        Clock.Reset();
        AfterFrameActions.Clear();
    }

    static void RunAfterFrameActions()
    {
        for (var i = 0; i < AfterFrameActions.Count; i++)
            Safely.Run(AfterFrameActions[i], "The last step of a frame");
    }
}
