namespace Tolva2.Configuration;

public sealed class DarkGroundPlaneConfig() : OptionalFeatureConfig(isEnabled: false)
{
    public string DesiredPattern = "DarkTile";
}
