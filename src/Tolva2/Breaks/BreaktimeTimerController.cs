namespace Tolva2.Breaks;

/// <summary>Breaks by the clock. This game takes none, whatever its configuration says: no clock ever ticks towards one.</summary>
[UnusedInGame(
    nameof(ClockBreakTimeTick),
    nameof(BreakTimeCanceled),
    Reason = "no clock ever ticks towards a break"
)]
public sealed class BreaktimeTimerController : IService
{
    /// <summary>With the seconds left.</summary>
    public event Action<int>? ClockBreakTimeTick
    {
        add { }
        remove { }
    }

    public event Action? BreakTimeCanceled
    {
        add { }
        remove { }
    }

    public bool IsEnabled => false;
}
