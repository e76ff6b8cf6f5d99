using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>
/// Makes the flat map endless, so that the player can travel around the globe. Each object is moved by the size of the world if
/// that brings it nearer to the camera.
/// </summary>
public sealed class JourneyWrappedWorldView : Component
{
    readonly List<(SceneObject Thing, Vector2 Centre)> _things = [];

    public required WorldCameraController Camera { get; init; }

    /// <summary>Adds an object that is part of the globe.</summary>
    /// <param name="centre">Centre of the object, relative to its position.</param>
    public void Add(SceneObject sceneObject, Vector2 centre) => _things.Add((sceneObject, centre));

    protected override void OnLateUpdate()
    {
        // The destination of a camera flight is fixed, so the camera must not be moved before it ends.
        if (!Camera.IsAnimating)
            WrapPosition(Camera.Object, Camera.Position.XY());
        var middle = Camera.Camera.GlobeTangentPoint;
        foreach (var (thing, centre) in _things)
            WrapPosition(thing, thing.Position.XY() + centre - middle);
    }

    static void WrapPosition(SceneObject sceneObject, Vector2 offsetFromCentre)
    {
        if (RoundToMultipleOfWorldSize(offsetFromCentre) is var around && around != Vector2.Zero)
            sceneObject.Position -= around.WithZ(0);
    }

    static Vector2 RoundToMultipleOfWorldSize(Vector2 offset)
    {
        var world = WorldSeaView.WorldSize;
        return new Vector2(MathF.Round(offset.X / world.X), MathF.Round(offset.Y / world.Y))
            * world;
    }
}
