namespace Tolva2.Geometry;

[StandIn("the starting shapes")]
public sealed class StartingShapesController : IService
{
    const float Spacing = 0.08f;

    public bool IsActive => false;

    public void OnServiceInitialize() { }

    public Vector2[] GetStartCircle(Vector2 center, float radius) =>
        Circles.Around(center, radius, Spacing);

    public Vector2[] GetPlayerStartingZone(
        Vector2 center,
        float radius,
        float startZoneMultiplier
    ) => GetStartCircle(center, radius);
}
