namespace Tolva2.Configuration;

/// <summary>Settings for the popup that offers packs of coins or gems to players who cannot pay a price.</summary>
[UnusedSettings(
    nameof(IncludeInstantIAP),
    Reason = "the player always chooses a pack in the popup"
)]
public sealed class NotEnoughPopUpConfig : OptionalFeatureConfig
{
    public bool IncludeInstantIAP = false;
}
