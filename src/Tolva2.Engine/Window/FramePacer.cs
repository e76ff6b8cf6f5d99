using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>
/// Matches the frame rate to the player's monitor. While it waits for the next frame, it polls the input, because a tap can be
/// shorter than a frame.
/// </summary>
static unsafe class FramePacer
{
    const double PollSeconds = 0.004;
    const int DefaultRefreshRate = 60;

    static FrameSchedule? _schedule;
    static double _nextFrameTime;
    static int _maxFramesPerSecond;

    /// <summary>
    /// Turns VSync on and limits the frame rate. Before the first call, frames run faster, so that the game loads sooner.
    /// </summary>
    public static void Start(int maxFramesPerSecond)
    {
        _maxFramesPerSecond = maxFramesPerSecond;
        Restart();
    }

    /// <summary>Adapts to the current monitor. Called when the window has moved to another one.</summary>
    public static void Restart()
    {
        if (_maxFramesPerSecond == 0)
            return;
        var rate = MonitorInfo.Current.RefreshRate;
        _schedule = new(
            1.0 / (rate > 0 ? rate : DefaultRefreshRate),
            _maxFramesPerSecond,
            Raylib.GetTime()
        );
        Raylib.SetWindowState(ConfigFlags.VSyncHint);
    }

    /// <summary>Waits until a finished frame should be shown on the monitor.</summary>
    public static void WaitToPresent()
    {
        if (_schedule is not { } schedule || schedule.PresentTime < Raylib.GetTime())
            return;
        // Sends all commands to the graphics card, so that it draws during the wait.
        if (OpenGl.Flush != null)
            OpenGl.Flush();
        WaitUntil(schedule.PresentTime);
    }

    /// <summary>Waits until the next frame should start. Turns VSync off if the machine is too slow for it.</summary>
    public static void WaitForNextFrame()
    {
        PollInput();
        if (_schedule is not { } schedule)
        {
            WaitUntil(_nextFrameTime);
            _nextFrameTime = Raylib.GetTime() + PollSeconds;
            return;
        }
        WaitUntil(schedule.NextFrameTime);
        var usedVSync = schedule.UsesVSync;
        schedule.OnFramePresented(Raylib.GetTime());
        if (usedVSync && !schedule.UsesVSync)
            Raylib.ClearWindowState(ConfigFlags.VSyncHint);
    }

    static void WaitUntil(double time)
    {
        for (var left = time - Raylib.GetTime(); left > 0; left = time - Raylib.GetTime())
        {
            Raylib.WaitTime(Math.Min(left, PollSeconds));
            Raylib.PollInputEvents();
            PollInput();
        }
    }

    /// <summary>Reads the input, and quits the game if the window was closed. Raylib forgets that at its next poll.</summary>
    static void PollInput()
    {
        InputPoller.Poll();
        if (Raylib.WindowShouldClose())
            App.Quit();
    }
}
