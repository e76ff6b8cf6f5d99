namespace Tolva2.Configuration;

/// <summary>A shield over all of the player's countries.</summary>
public sealed class GoldenShieldConfig : OptionalFeatureConfig, IEconomyFeature
{
    public int DurationInSeconds = 3 * 24 * 60 * 60;
    public string Sink = "ge_16";

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [Sink];
}
