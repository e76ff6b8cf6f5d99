using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>The monitor that shows the window. All values are 0 if no monitor is switched on.</summary>
/// <param name="RefreshRate">Refreshes per second, or 0 if unknown.</param>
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
