using Tolva2.Boot;

namespace Tolva2.ArenaItems;

/// <summary>Breaks by the clock. Nothing follows the durations.</summary>
public sealed class BreaktimeWithTimerConfig : SwitchConfig
{
    public float BreaktimeDuration = 120;
    public float ClockShownDuration = 5;
}
