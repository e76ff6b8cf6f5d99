namespace Tolva2.Match;

/// <summary>A way to look at the arena.</summary>
/// <param name="Position">Where the camera stands, seen from what it follows.</param>
/// <param name="Rotation">How it is turned, in degrees about each axis.</param>
/// <param name="MinSize">What it sees at the start of a match; it sees more as the player's land grows.</param>
/// <param name="MaxSize">The most that it sees.</param>
public sealed record CameraSettings(
    Vector3 Position,
    Vector3 Rotation,
    float MinSize,
    float MaxSize
);

/// <summary>Other ways to look at the arena than the usual one, and a camera that lags behind.</summary>
public static class CameraBehaviour
{
    public static readonly IReadOnlyList<CameraSettings> Settings =
        DataFiles.Load<CameraSettings[]>("cameras.json");

    static CameraBehaviourConfig Config => FeatureManager.Configuration.CameraBehaviour.Config;

    /// <summary>None where the usual way is meant.</summary>
    public static CameraSettings? GetCameraSettings()
    {
        if (!FeatureManager.Configuration.CameraBehaviour.IsEnabled)
            return null;
        var index = Config.CameraSettingsIndex;
        if (index >= 0 && index < Settings.Count)
            return Settings[index];
        Log.Error($"Camera settings index {index} is out of range");
        return null;
    }

    public static void Setup(Camera camera, FollowTarget followTarget)
    {
        if (!FeatureManager.Configuration.CameraBehaviour.IsEnabled)
            return;
        (followTarget.UpdateMode, followTarget.FollowLerpSpeed) = Config.EnableCameraLag
            ? (FollowTargetUpdateMode.PhysicsStep, Config.CameraLagSpeed)
            : (FollowTargetUpdateMode.AfterFrame, -1);
        if (GetCameraSettings() is not { } settings)
            return;
        followTarget.Offset = settings.Position;
        camera.Object.Rotation = Maths.EulerRotation(
            settings.Rotation.X,
            settings.Rotation.Y,
            settings.Rotation.Z
        );
        camera.Size = settings.MaxSize;
    }
}
