namespace Tolva2.Match;

/// <summary>A perspective for the match camera.</summary>
/// <param name="Position">Position of the camera relative to the player, in world units.</param>
/// <param name="Rotation">Rotation about the X, Y and Z axis, in degrees.</param>
/// <param name="MinSize"><see cref="Camera.Size"/> at the start of a match. It increases with the player's land.</param>
/// <param name="MaxSize">Largest <see cref="Camera.Size"/>.</param>
public sealed record CameraSettings(
    Vector3 Position,
    Vector3 Rotation,
    float MinSize,
    float MaxSize
);

/// <summary>Optional perspectives for the match camera, and an option to let the camera lag behind the player.</summary>
public static class CameraBehaviour
{
    public static readonly IReadOnlyList<CameraSettings> Settings =
        DataFiles.Load<CameraSettings[]>("cameras.json");

    static CameraBehaviourConfig Config => FeatureManager.Configuration.CameraBehaviour.Config;

    /// <summary>Returns the perspective that the configuration selects, or null for the normal one.</summary>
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
