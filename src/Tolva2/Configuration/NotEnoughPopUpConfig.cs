namespace Tolva2.Configuration;

/// <summary>Settings for the popup that offers packs of coins or gems to players who cannot pay a price.</summary>
[UnusedSettings(nameof(IncludeInstantIAP), Reason = "no pack is taken without a question")]
public sealed class NotEnoughPopUpConfig : OptionalFeatureConfig
{
    public bool IncludeInstantIAP = false;
}
