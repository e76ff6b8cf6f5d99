namespace Tolva2.Configuration;

/// <summary>How many bots play at once.</summary>
[SameLength(nameof(PercentageSteps), nameof(Opponents))]
[UnusedSettings(nameof(IsEnabled), Reason = "the number of bots always has limits")]
public sealed class LimitBotsConfig : OptionalFeatureConfig
{
    public int LimitBots_Min = 6;
    public int LimitBots_Max = 14;

    /// <summary>Number of matches after which there can be one more bot. 0 always keeps <see cref="LimitBots_Min"/>.</summary>
    [Limits(-1)]
    public int LimitBots_LevelsPerAddedBot = 2;

    /// <summary>Whether <see cref="Opponents"/> decides how many bots there are until the player owns a country.</summary>
    public bool OpponentIntroduction = false;

    /// <summary>Percentage of the first country from which each entry of <see cref="Opponents"/> applies.</summary>
    public int[] PercentageSteps = [0, 20, 40, 60];

    /// <summary>How many bots there are in the first country, for each entry of <see cref="PercentageSteps"/>.</summary>
    public int[] Opponents = [2, 3, 4, 5];
}
