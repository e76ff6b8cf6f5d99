using Tolva2.Ui;

namespace Tolva2.World;

/// <summary>Why the world map opens.</summary>
public enum WorldWorldOpenTypes
{
    /// <summary>The player only looks at the map.</summary>
    Default = 0,

    /// <summary>The map celebrates a conquest. Then the player chooses the next country.</summary>
    Choose = 1,

    /// <summary>The map celebrates that the player has conquered a country by completing a quest.</summary>
    RewardForLastQuest = 2,

    /// <summary>The player chooses the next country, without a celebration before that.</summary>
    ChooseInstantly = 3,
}

/// <summary>Describes why the world map opens and what it shows.</summary>
public sealed class WorldOpenModel
{
    public WorldWorldOpenTypes OpenType { get; set; }

    /// <summary>Whether the player has to choose the next country on the map.</summary>
    public bool AsksForNextCountry =>
        OpenType is WorldWorldOpenTypes.Choose or WorldWorldOpenTypes.ChooseInstantly;

    /// <summary>Whether the player has just lost the match of a quest. The map then shows the country of the quest.</summary>
    public bool WasQuestFailed { get; set; }

    public WorldV3PendingContinentUnlockModel? UnlockContinent { get; set; }

    public WorldV3CountryModel? CurrentFillingCountry { get; set; }

    public WorldV3CountryModel[] ChoosableCountries { get; set; } = [];

    /// <summary>How the screen moves in if the player comes from another tab of the nav bar. Null in all other cases.</summary>
    public UITransitionParams? UITransitionParams { get; init; }
}
