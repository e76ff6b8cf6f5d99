namespace Tolva2.Configuration;

/// <summary>Nothing follows these values.</summary>
public sealed class PaidMinimapConfig() : SwitchConfig(isEnabled: false)
{
    public int RVUnlocks = 0;
    public int UnlockTimeInHours = 12;
    public int GemsCost = 20;
}
