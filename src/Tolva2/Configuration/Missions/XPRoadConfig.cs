namespace Tolva2.Configuration;

/// <summary>
/// Settings for the experience road: how the player gets experience, and the rewards that it leads to. The road consists of ranks
/// with three steps each.
/// </summary>
[UnusedSettings(
    nameof(ButtonInTop),
    nameof(MissionTap),
    Reason = "the experience road has only one button, and missions have other prizes"
)]
public sealed class XPRoadConfig : OptionalFeatureConfig, IEconomyFeature
{
    /// <summary>Part of the formula for the experience that a step takes: base * multiplier ^ number of the step.</summary>
    [Limits(1)]
    public float XPRequirementBase = 600;

    /// <summary>How many times as much experience each step takes as the step before.</summary>
    [Limits(1)]
    public float XPRequirementMultiplier = 1.2f;
    public bool ButtonInTop = false;

    /// <summary>How many countries the player must have conquered before the experience road appears.</summary>
    public int LevelsCompletedFTA = 1;

    /// <summary>Reward for the first step of each rank, as an ID in data/economy.json. Empty for no reward.</summary>
    public string Rankup01Tap = "chest_02";

    /// <summary>Reward for the second step of each rank, as an ID in data/economy.json. Empty for no reward.</summary>
    public string Rankup02Tap = "";

    /// <summary>Reward for the third step of each rank, as an ID in data/economy.json. Empty for no reward.</summary>
    public string Rankup03Tap = "";

    /// <summary>Experience for every 5 percent of the arena that the player wins, as an ID in data/economy.json.</summary>
    public string PaintTap = "xp_01";
    public string KillTap = "xp_02";
    public string TowerTap = "xp_01";
    public string PowerupUpgradeTap = "xp_04";
    public string CountryTap = "xp_06";
    public string ContinentTap = "xp_07";
    public string SkinTap = "xp_05";
    public string MissionTap = "xp_08";
    public string PowerupUseTap = "xp_03";

    /// <summary>Experience for winning a match, as an ID in data/economy.json.</summary>
    public string InstantWinTap = "xp_07";

    IEnumerable<string> IEconomyFeature.DebugTapIds =>
        new[]
        {
            Rankup01Tap,
            Rankup02Tap,
            Rankup03Tap,
            PaintTap,
            KillTap,
            TowerTap,
            PowerupUpgradeTap,
            CountryTap,
            ContinentTap,
            SkinTap,
            MissionTap,
            PowerupUseTap,
            InstantWinTap,
        }.Where(id => id != "");
}
