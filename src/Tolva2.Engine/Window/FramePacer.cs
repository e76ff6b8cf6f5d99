using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Lets the frames follow the player's screen, and listens to the player meanwhile: a tap can be shorter than a frame.</summary>
static unsafe class FramePacer
{
    const double PollSeconds = 0.004;
    const int DefaultRefreshRate = 60;

    static FrameSchedule? _schedule;
    static double _nextFrameTime;
    static int _maxFramesPerSecond;

    /// <summary>Until this is called the game has no picture to lose, and hurries.</summary>
    public static void Start(int maxFramesPerSecond)
    {
        _maxFramesPerSecond = maxFramesPerSecond;
        Restart();
    }

    /// <summary>The window came to another monitor.</summary>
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

    /// <summary>Before the picture is handed over.</summary>
    public static void WaitToPresent()
    {
        if (_schedule is not { } cadence || cadence.PresentTime < Raylib.GetTime())
            return;
        // The card draws meanwhile.
        if (OpenGl.Flush != null)
            OpenGl.Flush();
        WaitUntil(cadence.PresentTime);
    }

    /// <summary>After that.</summary>
    public static void WaitForNextFrame()
    {
        PollInput();
        if (_schedule is not { } cadence)
        {
            WaitUntil(_nextFrameTime);
            _nextFrameTime = Raylib.GetTime() + PollSeconds;
            return;
        }
        WaitUntil(cadence.NextFrameTime);
        var awaitedScreen = cadence.UsesVSync;
        cadence.OnFramePresented(Raylib.GetTime());
        if (awaitedScreen && !cadence.UsesVSync)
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

    /// <summary>Raylib forgets with each look at the events that the window was closed.</summary>
    static void PollInput()
    {
        InputPoller.Poll();
        if (Raylib.WindowShouldClose())
            App.Quit();
    }
}
