using System.ComponentModel.DataAnnotations;

namespace Tolva2.Configuration;

/// <summary>Settings for shorter matches: bots that appear less often, and a time limit.</summary>
[UnusedSettings(
    nameof(GrowingPlayers),
    nameof(SizeCap),
    nameof(PercentageStep),
    Reason = "characters do not grow during a match"
)]
public sealed class ShorterGameplayConfig : OptionalFeatureConfig
{
    /// <summary>Whether new bots in a running match are left to chance. This applies even if the feature is off.</summary>
    public bool LessRespawn = true;

    /// <summary>Chance that a new bot really appears, from 0 to 1.</summary>
    [Limits(0, 1)]
    public float ChanceToRespawn = 0.5f;
    public bool GrowingPlayers = false;
    public float SizeCap = 3.5f;
    public float PercentageStep = 10;

    /// <summary>Whether matches have a time limit.</summary>
    public bool Timer = false;

    /// <summary>Time limit of a match in seconds.</summary>
    [Limits(1)]
    public int Duration = 120;

    /// <summary>How many seconds of extra time the player can buy when the time is up.</summary>
    [Limits(1)]
    public int OfferedDuration = 60;

    /// <summary>Prices of extra time in gems: for the first purchase in a match, for the second, and so on.</summary>
    [MinLength(1)]
    public int[] GemCostArray = [15, 30, 45, 60, 75];

    /// <summary>Whether the player can get extra time once in a match by waiting a few seconds instead of paying.</summary>
    public bool FirstForRV = true;
}
