namespace Tolva2.Configuration;

/// <summary>Whether devices vibrate, as long as the player did not choose.</summary>
[NotFollowed(nameof(IosEnabledByDefault), Reason = "the game runs on no such device")]
public sealed class HapticConfig : SwitchConfig
{
    public bool AndroidEnabledByDefault = true;
    public bool IosEnabledByDefault = true;
}
