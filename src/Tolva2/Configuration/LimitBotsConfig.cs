namespace Tolva2.Configuration;

/// <summary>How many bots play at once.</summary>
[SameLength(nameof(PercentageSteps), nameof(Opponents))]
public sealed class LimitBotsConfig : OptionalFeatureConfig
{
    public int LimitBots_Min = 6;
    public int LimitBots_Max = 14;

    /// <summary>One more bot after so many matches; 0 adds none.</summary>
    [Limits(-1)]
    public int LimitBots_LevelsPerAddedBot = 2;

    /// <summary>In the first country, bots come by the player's progress: so many from each of these steps on.</summary>
    public bool OpponentIntroduction = false;
    public int[] PercentageSteps = [0, 20, 40, 60];
    public int[] Opponents = [2, 3, 4, 5];
}
