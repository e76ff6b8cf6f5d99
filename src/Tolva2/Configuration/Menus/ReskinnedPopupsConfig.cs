namespace Tolva2.Configuration;

/// <summary>The newer look of some popups.</summary>
[UnusedSettings(nameof(IsNotEnoughPopUpsReskinned), Reason = "the popup has only one look")]
public sealed class ReskinnedPopupsConfig() : OptionalFeatureConfig(isEnabled: false)
{
    public bool IsNotEnoughPopUpsReskinned = true;
}
