namespace Tolva2.Configuration;

/// <summary>Who cannot pay is shown what would help.</summary>
[NotFollowed(nameof(IncludeInstantIAP), Reason = "no pack is taken without a question")]
public sealed class NotEnoughPopUpConfig : SwitchConfig
{
    public bool IncludeInstantIAP = false;
}
