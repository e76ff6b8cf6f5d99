namespace Tolva2.Configuration;

public sealed class LevelEndConfig : FeatureConfig, IEconomyFeature
{
    /// <summary>Goes on by itself where nothing is offered.</summary>
    public bool AutoNavigate = true;

    /// <summary>Paid for each percent beyond the full country.</summary>
    public string OverfillTap = "co_01";

    IEnumerable<string> IEconomyFeature.DebugTapIds => [OverfillTap];
}
