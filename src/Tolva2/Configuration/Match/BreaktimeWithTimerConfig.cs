namespace Tolva2.Configuration;

/// <summary>
/// Settings for breaks at regular intervals, which the game does not have. While this is on, there are no breaks after kills
/// either, see <see cref="IngameFSConfig"/>.
/// </summary>
[UnusedSettings(
    nameof(BreaktimeDuration),
    nameof(ClockShownDuration),
    Reason = "the game has no breaks at regular intervals"
)]
public sealed class BreaktimeWithTimerConfig : OptionalFeatureConfig
{
    public float BreaktimeDuration = 120;
    public float ClockShownDuration = 5;
}
