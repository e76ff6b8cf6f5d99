namespace Tolva2.Configuration;

/// <summary>Breaks by the clock.</summary>
[UnusedSettings(
    nameof(BreaktimeDuration),
    nameof(ClockShownDuration),
    Reason = "no clock ever ticks towards a break"
)]
public sealed class BreaktimeWithTimerConfig : OptionalFeatureConfig
{
    public float BreaktimeDuration = 120;
    public float ClockShownDuration = 5;
}
