namespace Tolva2.Configuration;

/// <summary>Whether devices vibrate, as long as the player did not choose.</summary>
public sealed class HapticConfig : SwitchConfig
{
    public bool AndroidEnabledByDefault = true;
    public bool IosEnabledByDefault = true;
}
