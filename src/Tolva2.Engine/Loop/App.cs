using System.Diagnostics;

namespace Tolva2.Engine;

/// <summary>What happens to the program as a whole.</summary>
public static class App
{
    static readonly TimeSpan MostForLastWork = TimeSpan.FromSeconds(2);

    static readonly List<Task> LastWork = [];

    public static event Action<bool>? FocusChanged;

    /// <summary>True when the game was minimised, false when it came back.</summary>
    public static event Action<bool>? Paused;

    /// <summary>About once a second while the game stands still because nobody looks at it, with the time on the real clock.</summary>
    public static event Action<DateTime>? LeftAlone;

    /// <summary>Before anything is taken down.</summary>
    public static event Action? Quitting;

    public static bool HasFocus { get; private set; } = true;

    public static bool IsPaused { get; private set; }

    public static bool IsQuitting { get; private set; }

    /// <summary>Whether the player or the game asked for the end; the program ends after this frame.</summary>
    public static bool WantsToQuit { get; private set; }

    public static void Quit() => WantsToQuit = true;

    /// <summary>Called while the game quits: the program ends when this is done, or two seconds later.</summary>
    public static void FinishFirst(Task work) => LastWork.Add(work);

    internal static void SetFocus(bool hasFocus)
    {
        if (HasFocus == hasFocus)
            return;
        HasFocus = hasFocus;
        Rumble.Rest();
        Safely.Raise(FocusChanged, hasFocus);
    }

    internal static void SetPaused(bool paused)
    {
        if (IsPaused == paused)
            return;
        IsPaused = paused;
        Rumble.Rest();
        Safely.Raise(Paused, paused);
    }

    internal static void RaiseLeftAlone(DateTime utcNow) => Safely.Raise(LeftAlone, utcNow);

    internal static void RaiseQuitting()
    {
        IsQuitting = true;
        Safely.Raise(Quitting);
    }

    /// <summary>No frame runs any more, but what comes back from other threads still goes on.</summary>
    internal static void DoLastWork()
    {
        var begin = Stopwatch.GetTimestamp();
        while (
            LastWork.Exists(static work => !work.IsCompleted)
            && Stopwatch.GetElapsedTime(begin) < MostForLastWork
        )
        {
            MainThread.RunContinuations();
            Thread.Sleep(1);
        }
        LastWork.Clear();
    }

    internal static void Reset()
    {
        FocusChanged = null;
        Paused = null;
        LeftAlone = null;
        Quitting = null;
        HasFocus = true;
        IsPaused = IsQuitting = WantsToQuit = false;
    }
}
