namespace Tolva2.Engine;

/// <summary>One frame of the game, in the order that everything relies on.</summary>
public static class GameLoop
{
    static readonly List<Action> LastSteps = [];

    /// <summary>Moves the game on by a frame that lasted so many seconds.</summary>
    public static void Frame(double elapsed)
    {
        Clock.BeginFrame(elapsed);
        MainThread.RunPosted();
        Input.BeginFrame();
        while (Clock.NextStep())
        {
            Lifecycle.RunStarts();
            HookList.Steps.Run();
            ContactStep.Run();
        }
        PointerRouter.Update();
        MenuFocus.Update();
        ButtonHighlighter.Update();
        Lifecycle.RunStarts();
        HookList.Updates.Run();
        Routines.Update();
        MainThread.RunContinuations();
        Tweens.Update();
        HookList.LateUpdates.Run();
        UserInterface.Update();
        Routines.RunEndOfFrame();
        PendingWait.RunEndOfFrame();
        Lifecycle.TakeDownDoomed();
        Renderer.Draw();
        Speakers.Update();
        Rumble.Update();
        RunLastSteps();
    }

    /// <summary>Adds a step at the very end of each frame, after drawing.</summary>
    public static void AddLastStep(Action step) => LastSteps.Add(step);

    public static void RemoveLastStep(Action step) => LastSteps.Remove(step);

    /// <summary>Ends the game in order: notice, then the hooks of everything that lives.</summary>
    public static void Shutdown()
    {
        App.RaiseQuitting();
        App.DoLastWork();
        Scenes.DestroyEverything();
        Preferences.SaveNow();
        Reset();
    }

    internal static void Reset()
    {
        HookList.Updates.Clear();
        HookList.LateUpdates.Clear();
        HookList.Steps.Clear();
        Lifecycle.Reset();
        ContactStep.Reset();
        Routines.Reset();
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
        LastSteps.Clear();
    }

    static void RunLastSteps()
    {
        for (var i = 0; i < LastSteps.Count; i++)
            Safely.Run(LastSteps[i], "The last step of a frame");
    }
}
