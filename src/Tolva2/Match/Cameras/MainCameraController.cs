using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>The camera that looks down on the arena and follows the player.</summary>
public sealed class MainCameraController : Component, IService
{
    static readonly Vector3 Above = new(0, 0, -20);

    public Camera Camera { get; } = new() { Size = 20 };

    public FollowTarget FollowTarget { get; } = new() { Offset = Above };

    /// <summary>Whether the camera sees any part of a circle in the arena.</summary>
    public bool IsCircleInView(Vector2 position, float radius) =>
        Camera.GetVisibleBounds().Grown(radius).Contains(position);

    public void Enable()
    {
        Camera.Enabled = true;
        CameraBehaviour.Setup(Camera, FollowTarget);
    }

    /// <summary>Stops drawing the arena, because a screen covers it. The next match enables the camera again.</summary>
    public void Disable()
    {
        Camera.Enabled = false;
        Territory.FreeBuffers();
    }

    protected override void OnCreated()
    {
        Position = Above;
        Object.Add(Camera);
        Object.Add(FollowTarget);
    }
}
