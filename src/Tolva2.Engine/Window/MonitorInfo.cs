using System.Numerics;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>The one on which the window stands, all zero while none is on.</summary>
/// <param name="RefreshRate">Refreshes a second; 0 where nobody knows.</param>
readonly record struct MonitorInfo(Vector2 Position, Vector2 Size, int RefreshRate)
{
    public static MonitorInfo Current
    {
        get
        {
            if (Raylib.GetMonitorCount() == 0)
                return default;
            var number = Raylib.GetCurrentMonitor();
            return new(
                Raylib.GetMonitorPosition(number),
                new(Raylib.GetMonitorWidth(number), Raylib.GetMonitorHeight(number)),
                Raylib.GetMonitorRefreshRate(number)
            );
        }
    }
}
