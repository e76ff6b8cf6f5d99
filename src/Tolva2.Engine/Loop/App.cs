using System.Diagnostics;

namespace Tolva2.Engine;

/// <summary>State and events of the whole program: focus, minimised window, and quitting.</summary>
public static class App
{
    static readonly TimeSpan MaxExitDelay = TimeSpan.FromSeconds(2);

    static readonly List<Task> ExitTasks = [];

    public static event Action<bool>? FocusChanged;

    /// <summary>Raised with true when the window is minimised, and with false when it is restored.</summary>
    public static event Action<bool>? Paused;

    /// <summary>
    /// Raised about once a second, with the current UTC time, while the window is minimised or has no focus. The game stands
    /// still then.
    /// </summary>
    public static event Action<DateTime>? BackgroundTick;

    /// <summary>Raised when the game is about to quit, while all objects still exist.</summary>
    public static event Action? Quitting;

    public static bool HasFocus { get; private set; } = true;

    public static bool IsPaused { get; private set; }

    public static bool IsQuitting { get; private set; }

    /// <summary>Whether <see cref="Quit"/> was called. The program ends after the current frame.</summary>
    public static bool IsQuitRequested { get; private set; }

    public static void Quit() => IsQuitRequested = true;

    /// <summary>
    /// Delays the end of the program until the task is completed, but by at most two seconds. Call this in
    /// <see cref="Quitting"/>.
    /// </summary>
    public static void DelayExitUntil(Task task) => ExitTasks.Add(task);

    internal static void SetFocus(bool hasFocus)
    {
        if (HasFocus == hasFocus)
            return;
        HasFocus = hasFocus;
        Rumble.StopUntilNextFrame();
        Safely.Raise(FocusChanged, hasFocus);
    }

    internal static void SetPaused(bool paused)
    {
        if (IsPaused == paused)
            return;
        IsPaused = paused;
        Rumble.StopUntilNextFrame();
        Safely.Raise(Paused, paused);
    }

    internal static void RaiseBackgroundTick(DateTime utcNow) =>
        Safely.Raise(BackgroundTick, utcNow);

    internal static void RaiseQuitting()
    {
        IsQuitting = true;
        Safely.Raise(Quitting);
    }

    /// <summary>
    /// Waits for the tasks of <see cref="DelayExitUntil"/>. They can continue on the main thread, although no frames run any
    /// more.
    /// </summary>
    internal static void WaitForExitTasks()
    {
        var begin = Stopwatch.GetTimestamp();
        while (
            ExitTasks.Exists(static work => !work.IsCompleted)
            && Stopwatch.GetElapsedTime(begin) < MaxExitDelay
        )
        {
            MainThread.RunContinuations();
            Thread.Sleep(1);
        }
        ExitTasks.Clear();
    }

    internal static void Reset()
    {
        FocusChanged = null;
        Paused = null;
        BackgroundTick = null;
        Quitting = null;
        HasFocus = true;
        IsPaused = IsQuitting = IsQuitRequested = false;
    }
}
