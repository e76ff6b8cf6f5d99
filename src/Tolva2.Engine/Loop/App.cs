using System.Diagnostics;

namespace Tolva2.Engine;

/// <summary>What happens to the program as a whole.</summary>
public static class App
{
    static readonly TimeSpan MaxExitDelay = TimeSpan.FromSeconds(2);

    static readonly List<Task> ExitTasks = [];

    public static event Action<bool>? FocusChanged;

    /// <summary>True when the game was minimised, false when it came back.</summary>
    public static event Action<bool>? Paused;

    /// <summary>About once a second while the game stands still because nobody looks at it, with the time on the real clock.</summary>
    public static event Action<DateTime>? BackgroundTick;

    /// <summary>Before anything is taken down.</summary>
    public static event Action? Quitting;

    public static bool HasFocus { get; private set; } = true;

    public static bool IsPaused { get; private set; }

    public static bool IsQuitting { get; private set; }

    /// <summary>Whether the player or the game asked for the end; the program ends after this frame.</summary>
    public static bool IsQuitRequested { get; private set; }

    public static void Quit() => IsQuitRequested = true;

    /// <summary>Called while the game quits: the program ends when this is done, or two seconds later.</summary>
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

    /// <summary>No frame runs any more, but what comes back from other threads still goes on.</summary>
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
