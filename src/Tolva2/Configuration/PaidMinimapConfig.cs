namespace Tolva2.Configuration;

[NotFollowedYet]
public sealed class PaidMinimapConfig() : SwitchConfig(isEnabled: false)
{
    public int RVUnlocks = 0;
    public int UnlockTimeInHours = 12;
    public int GemsCost = 20;
}
