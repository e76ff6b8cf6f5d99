namespace Tolva2.Configuration;

/// <summary>Characters are faster in their own land and slower in that of others.</summary>
public sealed class PaintResistanceConfig() : OptionalFeatureConfig(isEnabled: false)
{
    public float PlayerSpeedDecreaseInTerritory = 0.75f;
    public float BotSpeedDecreaseInTerritory = 0.75f;
    public float PlayerSpeedIncreaseInOwnTerritory = 1.25f;
    public float BotSpeedIncreaseInOwnTerritory = 1.25f;
    public float SpeedSmoothDuration = 1;
}
