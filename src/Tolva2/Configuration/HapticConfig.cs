namespace Tolva2.Configuration;

/// <summary>Whether devices vibrate, as long as the player did not choose.</summary>
[UnusedSettings(nameof(IosEnabledByDefault), Reason = "the game runs on no such device")]
public sealed class HapticConfig : OptionalFeatureConfig
{
    public bool AndroidEnabledByDefault = true;
    public bool IosEnabledByDefault = true;
}
