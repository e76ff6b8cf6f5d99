namespace Tolva2.Configuration;

/// <summary>The newer look of some popups.</summary>
[NotFollowed(nameof(IsNotEnoughPopUpsReskinned), Reason = "what is missing has one look")]
public sealed class ReskinnedPopupsConfig() : SwitchConfig(isEnabled: false)
{
    public bool IsNotEnoughPopUpsReskinned = true;
}
