namespace Tolva2.Configuration;

/// <summary>Makes characters faster on their own land and slower on that of others. The values multiply their speed.</summary>
public sealed class PaintResistanceConfig() : OptionalFeatureConfig(isEnabled: false)
{
    public float PlayerSpeedDecreaseInTerritory = 0.75f;
    public float BotSpeedDecreaseInTerritory = 0.75f;
    public float PlayerSpeedIncreaseInOwnTerritory = 1.25f;
    public float BotSpeedIncreaseInOwnTerritory = 1.25f;

    /// <summary>How long a change of speed takes, in seconds.</summary>
    public float SpeedSmoothDuration = 1;
}
