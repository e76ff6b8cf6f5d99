namespace Tolva2.Configuration;

/// <summary>Who cannot pay is shown what would help.</summary>
public sealed class NotEnoughPopUpConfig : SwitchConfig
{
    public bool IncludeInstantIAP = false;
}
