using Tolva2.Presentation;

namespace Tolva2.Boot;

/// <summary>The configuration of every feature.</summary>
[StandIn("all configurations")]
public static class FeatureManager
{
    public static FeatureConfiguration Configuration { get; } = new();
}

[StandIn("all configurations")]
public sealed class FeatureConfiguration
{
    public Feature<AudioDefaultsConfig> AudioDefaults = new();
    public Feature<HapticConfig> Haptics = new();
}

[StandIn("all configurations")]
public sealed class Feature<TConfig>
    where TConfig : new()
{
    public TConfig Config { get; set; } = new();

    public bool IsEnabled => true;
}
