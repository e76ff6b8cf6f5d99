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
    public void Add(SceneObject thing, Vector2 centre) => _things.Add((thing, centre));

    protected override void OnLateUpdate()
    {
        // A flight knows where it ends, so it is not led elsewhere.
        if (!Camera.IsAnimating)
            Bring(Camera.Object, Camera.Position.XY());
        var middle = Camera.Camera.GlobeTop;
        foreach (var (thing, centre) in _things)
            Bring(thing, thing.Position.XY() + centre - middle);
    }

    static void Bring(SceneObject thing, Vector2 way)
    {
        if (Around(way) is var around && around != Vector2.Zero)
            thing.Position -= around.WithZ(0);
    }

    static Vector2 Around(Vector2 way)
    {
        var world = WorldSeaView.WorldSize;
        return new Vector2(MathF.Round(way.X / world.X), MathF.Round(way.Y / world.Y)) * world;
    }
}
