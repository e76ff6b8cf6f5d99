namespace Tolva2.Configuration;

/// <summary>The newer look of some popups.</summary>
[NotFollowedYet]
public sealed class ReskinnedPopupsConfig() : SwitchConfig(isEnabled: false)
{
    public bool IsNotEnoughPopUpsReskinned = true;
}
