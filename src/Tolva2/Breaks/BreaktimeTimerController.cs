namespace Tolva2.Breaks;

/// <summary>Placeholder for breaks at regular intervals. The game has none, so the events are never raised.</summary>
[UnusedInGame(
    nameof(ClockBreakTimeTick),
    nameof(BreakTimeCanceled),
    Reason = "the game has no breaks at regular intervals"
)]
public sealed class BreaktimeTimerController : IService
{
    /// <summary>Never raised. The value would be the number of seconds until the next break.</summary>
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
