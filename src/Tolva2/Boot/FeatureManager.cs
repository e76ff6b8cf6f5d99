using Tolva2.Presentation;
using Tolva2.World;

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
    public Feature<WorldV3Config> WorldV3 = new();
    public Feature<WorldV3ContinentSegmentationConfig> ContinentSegmentation = new();
}

[StandIn("all configurations")]
public sealed class Feature<TConfig>
    where TConfig : new()
{
    public TConfig Config { get; set; } = new();

    public bool IsEnabled => true;
}
