namespace Tolva2.Configuration;

/// <summary>Experience, its steps and their rewards.</summary>
[UnusedSettings(
    nameof(ButtonInTop),
    nameof(MissionTap),
    Reason = "the road has one button, and missions have prizes of their own"
)]
public sealed class XPRoadConfig : OptionalFeatureConfig, IEconomyFeature
{
    /// <summary>For the first step.</summary>
    [Limits(1)]
    public float XPRequirementBase = 600;

    /// <summary>Each step asks for so many times as much.</summary>
    [Limits(1)]
    public float XPRequirementMultiplier = 1.2f;
    public bool ButtonInTop = false;

    /// <summary>Countries conquered before the road opens.</summary>
    public int LevelsCompletedFTA = 1;

    /// <summary>The rewards take turns with the next two, as far as these are set.</summary>
    public string Rankup01Tap = "chest_02";
    public string Rankup02Tap = "";
    public string Rankup03Tap = "";

    /// <summary>For every five percent of an arena.</summary>
    public string PaintTap = "xp_01";
    public string KillTap = "xp_02";
    public string TowerTap = "xp_01";
    public string PowerupUpgradeTap = "xp_04";
    public string CountryTap = "xp_06";
    public string ContinentTap = "xp_07";
    public string SkinTap = "xp_05";
    public string MissionTap = "xp_08";
    public string PowerupUseTap = "xp_03";

    /// <summary>For a victory.</summary>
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
