namespace Tolva2.World;

/// <summary>How the world around the matches behaves.</summary>
public sealed class WorldV3Config
{
    public bool isEnabled = true;
    public int firstTimeAppearance;

    /// <summary>The share of a country that the paint bucket at the end of a match fills.</summary>
    public float paintbucketFillAmount = 0.15f;
    public int levelEndPaintBucketFirstTimeAppearance = 4;

    /// <summary>Matches between two offers of the bucket; 0 offers it every time.</summary>
    public int levelEndPaintbucketShowInterval;

    public int stepSimulationPerGamesCount = 9;
    public int opponentStartCount = 6;
    public int opponentAttackCountPerPool = 1;

    /// <summary>With so many countries an opponent splits in two, and gives up some of them.</summary>
    public int opponentCountriesToBreakOff = 15;
    public int loseCountriesWhenBreakingOff = 5;
    public bool isRespawnOpponentsEnabled = true;

    public int userMaxLoseCountriesCountPerStep = 1;
    public int userShieldsLostPerAttackAttempt = 1;
    public int userShieldReplenishDurationHours = 3;

    public int minimumUserCountriesBeforeQuestsEnabled = 1;
    public int questDurationMinutes = 15;
    public int questIntervalHours = 6;

    /// <summary>Countries earn coins by the hour.</summary>
    public bool offlineEarnings = true;
    public string WorldEarningsTap = "co_46";
    public string CountryUpgradeSink = "ge_24";

    /// <summary>The first country is always the United States, wherever the player lives.</summary>
    public bool alwaysStartInUsa = true;

    /// <summary>Three countries next to one's own are enough to choose from.</summary>
    public bool fixChoosableCountriesOrder;
}

/// <summary>When the next continent opens.</summary>
public sealed class WorldV3ContinentSegmentationConfig
{
    public bool isEnabled = true;
    public int firstTimeAppearance;

    /// <summary>The share of the open countries that the player must own.</summary>
    public float countriesToOwnRequirementPercentage = 0.75f;
}
