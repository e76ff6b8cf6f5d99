namespace Tolva2.Configuration;

public sealed class DarkGroundPlaneConfig() : SwitchConfig(isEnabled: false)
{
    public string DesiredPattern = "DarkTile";
}
