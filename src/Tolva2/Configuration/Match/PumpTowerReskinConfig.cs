namespace Tolva2.Configuration;

/// <summary>Newer look of the colour pump, a building that paints land for the character inside.</summary>
public sealed class PumpTowerReskinConfig() : OptionalFeatureConfig(isEnabled: false)
{
    /// <summary>Whether a circle on the ground shows in advance how far the pump will paint.</summary>
    public bool UseAOE = false;

    /// <summary>Whether the circle on the ground grows with each stroke of the pump. Otherwise it has its final size.</summary>
    public bool ScalingAOE = false;
}
