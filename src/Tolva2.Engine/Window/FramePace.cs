using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Lets the frames follow the player's screen, and listens to the player meanwhile: a tap can be shorter than a frame.</summary>
static unsafe class FramePace
{
    const double ListenEvery = 0.004;
    const int UsualRate = 60;

    static Cadence? _cadence;
    static double _soonest;
    static int _most;

    /// <summary>Until this is called the game has no picture to lose, and hurries.</summary>
    public static void Begin(int most)
    {
        _most = most;
        BeginAnew();
    }

    /// <summary>The window came to another monitor.</summary>
    public static void BeginAnew()
    {
        if (_most == 0)
            return;
        var rate = Monitor.Current.Rate;
        _cadence = new(1.0 / (rate > 0 ? rate : UsualRate), _most, Raylib.GetTime());
        Raylib.SetWindowState(ConfigFlags.VSyncHint);
    }

    /// <summary>Before the picture is handed over.</summary>
    public static void AwaitTurn()
    {
        if (_cadence is not { } cadence || cadence.HandOverAt < Raylib.GetTime())
            return;
        // The card draws meanwhile.
        if (OpenGl.Flush != null)
            OpenGl.Flush();
        RestUntil(cadence.HandOverAt);
    }

    /// <summary>After that.</summary>
    public static void Rest()
    {
        Listen();
        if (_cadence is not { } cadence)
        {
            RestUntil(_soonest);
            _soonest = Raylib.GetTime() + ListenEvery;
            return;
        }
        RestUntil(cadence.NextFrameAt);
        var awaitedScreen = cadence.AwaitsScreen;
        cadence.Go(Raylib.GetTime());
        if (awaitedScreen && !cadence.AwaitsScreen)
            Raylib.ClearWindowState(ConfigFlags.VSyncHint);
    }

    static void RestUntil(double time)
    {
        for (var left = time - Raylib.GetTime(); left > 0; left = time - Raylib.GetTime())
        {
            Raylib.WaitTime(Math.Min(left, ListenEvery));
            Raylib.PollInputEvents();
            Listen();
        }
    }

    /// <summary>Raylib forgets with each look at the events that the window was closed.</summary>
    static void Listen()
    {
        Devices.Feed();
        if (Raylib.WindowShouldClose())
            App.Quit();
    }
}
