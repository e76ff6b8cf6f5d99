namespace Tolva2.Configuration;

/// <summary>Makes the player pay for power-ups in the arena by touching them, instead of being asked in a popup.</summary>
public sealed class AutoPayPowerupsConfig()
    : OptionalFeatureConfig(isEnabled: false),
        IEconomyFeature
{
    /// <summary>Price of a power-up, as an ID in data/economy.json.</summary>
    public string Sink = "free";

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [Sink];
}
