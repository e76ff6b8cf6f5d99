using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>
/// Keeps the frames apart, and listens to the player meanwhile: a tap can be shorter than a frame.
/// </summary>
static class FramePace
{
    const double ListenEvery = 0.004;

    static double _next;

    public static void Rest()
    {
        var length = 1.0 / Clock.FrameCap;
        _next = Math.Max(_next + length, Raylib.GetTime());
        Listen();
        for (var left = _next - Raylib.GetTime(); left > 0; left = _next - Raylib.GetTime())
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
