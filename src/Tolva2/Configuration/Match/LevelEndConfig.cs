namespace Tolva2.Configuration;

public sealed class LevelEndConfig : FeatureConfig, IEconomyFeature
{
    /// <summary>Whether the screen after a match closes by itself if it shows neither prizes nor an offer.</summary>
    public bool AutoNavigate = true;

    /// <summary>Coins for each percent of won land that no longer fits into the country, as an ID in data/economy.json.</summary>
    public string OverfillTap = "co_01";

    IEnumerable<string> IEconomyFeature.DebugTapIds => [OverfillTap];
}
