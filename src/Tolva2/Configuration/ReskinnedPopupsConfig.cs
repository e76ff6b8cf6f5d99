namespace Tolva2.Configuration;

/// <summary>The newer look of some popups.</summary>
[UnusedSettings(nameof(IsNotEnoughPopUpsReskinned), Reason = "what is missing has one look")]
public sealed class ReskinnedPopupsConfig() : OptionalFeatureConfig(isEnabled: false)
{
    public bool IsNotEnoughPopUpsReskinned = true;
}
