using Tolva2.Boot;

namespace Tolva2.Economy;

/// <summary>Who cannot pay is shown what would help.</summary>
public sealed class NotEnoughPopUpConfig : SwitchConfig
{
    public bool IncludeInstantIAP = false;
}
