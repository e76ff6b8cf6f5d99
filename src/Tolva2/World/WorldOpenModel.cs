using Tolva2.Ui;

namespace Tolva2.World;

public enum WorldWorldOpenTypes
{
    /// <summary>To look around.</summary>
    Default = 0,

    /// <summary>To choose the next country after a conquest.</summary>
    Choose = 1,

    /// <summary>To be rewarded for a quest.</summary>
    RewardForLastQuest = 2,

    /// <summary>To choose the next country without anything before it.</summary>
    ChooseInstantly = 3,
}

/// <summary>How the map is to be opened.</summary>
public sealed class WorldOpenModel
{
    public WorldWorldOpenTypes OpenType { get; set; }

    /// <summary>The player has to choose the next country.</summary>
    public bool AsksForNextCountry =>
        OpenType is WorldWorldOpenTypes.Choose or WorldWorldOpenTypes.ChooseInstantly;

    /// <summary>The last match was that of a quest, and lost.</summary>
    public bool WasQuestFailed { get; set; }

    public WorldV3PendingContinentUnlockModel? UnlockContinent { get; set; }

    public WorldV3CountryModel? CurrentFillingCountry { get; set; }

    public WorldV3CountryModel[] ChoosableCountries { get; set; } = [];

    /// <summary>The way from another tab.</summary>
    public UITransitionParams? UITransitionParams { get; init; }
}
