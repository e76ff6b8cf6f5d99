namespace Tolva2.Configuration;

/// <summary>How much new players must play to be reported as frequent players.</summary>
public sealed class MarketingAnalyticsConfig : OptionalFeatureConfig
{
    /// <summary>Minutes that a frequent player has played by the end of the first day.</summary>
    public int D0TaggedPlaytimeThreshold = 53;

    /// <summary>Minutes that a frequent player has played by the end of the second day.</summary>
    public int D1TaggedPlaytimeThreshold = 80;

    /// <summary>How often a frequent player has started the game by the end of the first day.</summary>
    public int D0TaggedSessionThreshold = 7;

    /// <summary>How often a frequent player has started the game by the end of the second day.</summary>
    public int D1TaggedSessionThreshold = 11;
}
