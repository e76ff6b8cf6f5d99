using Tolva2.Boot;

namespace Tolva2.Presentation;

public sealed class DarkGroundPlaneConfig() : SwitchConfig(isEnabled: false)
{
    public string DesiredPattern = "DarkTile";
}
