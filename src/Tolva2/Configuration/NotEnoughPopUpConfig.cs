namespace Tolva2.Configuration;

/// <summary>Who cannot pay is shown what would help.</summary>
[UnusedSettings(nameof(IncludeInstantIAP), Reason = "no pack is taken without a question")]
public sealed class NotEnoughPopUpConfig : OptionalFeatureConfig
{
    public bool IncludeInstantIAP = false;
}
