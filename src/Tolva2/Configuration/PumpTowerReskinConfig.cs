namespace Tolva2.Configuration;

/// <summary>The newer look of the colour pump.</summary>
public sealed class PumpTowerReskinConfig() : OptionalFeatureConfig(isEnabled: false)
{
    /// <summary>Shows beforehand how far the pump will reach.</summary>
    public bool UseAOE = false;

    /// <summary>What is shown grows with each stroke.</summary>
    public bool ScalingAOE = false;
}
