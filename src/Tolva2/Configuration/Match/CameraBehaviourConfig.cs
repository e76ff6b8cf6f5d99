namespace Tolva2.Configuration;

/// <summary>How the camera follows the player.</summary>
public sealed class CameraBehaviourConfig() : OptionalFeatureConfig(isEnabled: false)
{
    /// <summary>Index of the entry in data/cameras.json that contains the camera's position and zoom.</summary>
    public int CameraSettingsIndex = 0;
    public bool EnableCameraLag = false;
    public float CameraLagSpeed = 8;
}
