namespace Tolva2.Engine;

/// <summary>Runs the frames of the game, in which all systems are updated in a fixed order, and shuts the game down.</summary>
public static class GameLoop
{
    static readonly List<Action> AfterFrameActions = [];

    /// <summary>Runs one frame. <c>elapsedSeconds</c> is the real time since the last one.</summary>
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

    /// <summary>
    /// Replaces <see cref="RunFrame"/> while the window is in the background. The game stands still, but what it has changed when
    /// the window lost the focus is saved.
    /// </summary>
    internal static void RunBackgroundFrame(double elapsedSeconds)
    {
        Clock.AddBackgroundTime(elapsedSeconds);
        Input.ReleaseAllInput();
        RunAfterFrameActions();
    }

    /// <summary>Adds an action that runs at the end of every frame, after drawing.</summary>
    public static void AddAfterFrameAction(Action action) => AfterFrameActions.Add(action);

    public static void RemoveAfterFrameAction(Action action) => AfterFrameActions.Remove(action);

    /// <summary>Raises <see cref="App.Quitting"/>, destroys all objects, saves the preferences and resets the engine.</summary>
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
            Safely.Run(AfterFrameActions[i], "An action at the end of a frame");
    }
}
