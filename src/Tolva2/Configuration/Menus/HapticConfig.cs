namespace Tolva2.Configuration;

/// <summary>Whether gamepads vibrate until the player changes that in the settings.</summary>
[UnusedSettings(nameof(IosEnabledByDefault), Reason = "there is no version for iOS")]
public sealed class HapticConfig : OptionalFeatureConfig
{
    /// <summary>Whether gamepads vibrate by default. Applies to all systems, despite the name.</summary>
    public bool AndroidEnabledByDefault = true;
    public bool IosEnabledByDefault = true;
}
