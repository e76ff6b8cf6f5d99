using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>
/// The place of things on a globe, which has no edge: whatever lies on it stands where the way to it is shortest, and a
/// traveller who has gone once around is back where he was.
/// </summary>
public sealed class JourneyWrappedWorldView : Component
{
    readonly List<(SceneObject Thing, Vector2 Centre)> _things = [];

    public required WorldCameraController Camera { get; init; }

    /// <param name="centre">Measured from the place of the thing.</param>
    public void Add(SceneObject sceneObject, Vector2 centre) => _things.Add((sceneObject, centre));

    protected override void OnLateUpdate()
    {
        // A flight knows where it ends, so it is not led elsewhere.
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
