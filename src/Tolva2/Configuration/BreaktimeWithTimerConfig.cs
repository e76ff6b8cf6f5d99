namespace Tolva2.Configuration;

/// <summary>Breaks by the clock.</summary>
[NotFollowed(
    nameof(BreaktimeDuration),
    nameof(ClockShownDuration),
    Reason = "no clock ever ticks towards a break"
)]
public sealed class BreaktimeWithTimerConfig : SwitchConfig
{
    public float BreaktimeDuration = 120;
    public float ClockShownDuration = 5;
}
