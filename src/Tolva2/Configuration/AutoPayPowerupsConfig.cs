namespace Tolva2.Configuration;

/// <summary>Power-ups of the arena are paid for without a question.</summary>
public sealed class AutoPayPowerupsConfig()
    : OptionalFeatureConfig(isEnabled: false),
        IEconomyFeature
{
    public string Sink = "free";

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [Sink];
}
