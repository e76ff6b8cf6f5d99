using Tolva2.Boot;

namespace Tolva2.Screens;

/// <summary>The newer look of some popups.</summary>
public sealed class ReskinnedPopupsConfig() : SwitchConfig(isEnabled: false)
{
    public bool IsNotEnoughPopUpsReskinned = true;
}
