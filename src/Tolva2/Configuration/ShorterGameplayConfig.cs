using System.ComponentModel.DataAnnotations;

namespace Tolva2.Configuration;

/// <summary>Bots that stay away, and matches against the clock.</summary>
[UnusedSettings(
    nameof(GrowingPlayers),
    nameof(SizeCap),
    nameof(PercentageStep),
    Reason = "a character grows only when it is offered in a break"
)]
public sealed class ShorterGameplayConfig : OptionalFeatureConfig
{
    /// <summary>Some bots do not come back; this holds also while the feature is off.</summary>
    public bool LessRespawn = true;

    [Limits(0, 1)]
    public float ChanceToRespawn = 0.5f;
    public bool GrowingPlayers = false;
    public float SizeCap = 3.5f;
    public float PercentageStep = 10;
    public bool Timer = false;

    /// <summary>Seconds of a match against the clock.</summary>
    [Limits(1)]
    public int Duration = 120;

    /// <summary>Seconds that can be bought when the time is up.</summary>
    [Limits(1)]
    public int OfferedDuration = 60;

    /// <summary>For the first, the second … purchase in a match.</summary>
    [MinLength(1)]
    public int[] GemCostArray = [15, 30, 45, 60, 75];
    public bool FirstForRV = true;
}
