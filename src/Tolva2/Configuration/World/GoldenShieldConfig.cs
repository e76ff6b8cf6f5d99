namespace Tolva2.Configuration;

/// <summary>Settings for the golden shield, which protects all countries of the player for some days.</summary>
public sealed class GoldenShieldConfig : OptionalFeatureConfig, IEconomyFeature
{
    public int DurationInSeconds = 3 * 24 * 60 * 60;
    public string Sink = "ge_16";

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [Sink];
}
