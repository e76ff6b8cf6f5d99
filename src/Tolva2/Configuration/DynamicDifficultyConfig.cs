using System.ComponentModel.DataAnnotations;

namespace Tolva2.Configuration;

/// <summary>Arenas and bots that grow with the countries won.</summary>
[NotFollowedYet]
public sealed class DynamicDifficultyConfig() : SwitchConfig(isEnabled: false)
{
    public int BotsCountryFirstTimeAppearance = 0;

    /// <summary>In matches; -1 stands for never, here and for power-ups.</summary>
    [Limits(-1)]
    public int ColorpumpFirstTimeAppearance = -1;
    public int ColorpumpCountryFirstTimeAppearance = 0;

    [Limits(-1)]
    public int PowerupFirstTimeAppearance = -1;
    public int PowerupCountryFirstTimeAppearance = 0;

    /// <summary>Replaces the levels that the game knows.</summary>
    [Document(typeof(DynamicDifficultySettingsModel))]
    public string Json = "";
}

/// <summary>One tier for each country won; then the looping ones again and again, each time a little harder.</summary>
public sealed class DynamicDifficultySettingsModel
{
    public DynamicDifficultyTierModel[] Onboarding = [];

    [MinLength(1)]
    public DynamicDifficultyTierModel[] Looping = [new()];
    public float MapSizeLoopMultiplier = 1;
    public float MaxBotsLoopAddend = 0;
    public float MapSizeLowerLimit = 0;
    public float MapSizeUpperLimit = float.MaxValue;
    public int MaxBotsLowerLimit = 0;
    public int MaxBotsUpperLimit = int.MaxValue;
}

public sealed class DynamicDifficultyTierModel
{
    public float MapSize = 1;
    public float MaxBots = 0;
}
