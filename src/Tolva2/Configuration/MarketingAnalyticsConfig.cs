namespace Tolva2.Configuration;

/// <summary>Marks players who play much on their first two days: minutes, and sessions.</summary>
public sealed class MarketingAnalyticsConfig : OptionalFeatureConfig
{
    public int D0TaggedPlaytimeThreshold = 53;
    public int D1TaggedPlaytimeThreshold = 80;
    public int D0TaggedSessionThreshold = 7;
    public int D1TaggedSessionThreshold = 11;
}
