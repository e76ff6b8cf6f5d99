namespace Tolva2.Geometry;

/// <summary>The arena.</summary>
[StandIn("the arena")]
public sealed class PlaygroundView : Component, IService
{
    /// <summary>The outline, without a repeated last point.</summary>
    public Vector2[] Points { get; set; } = [];

    /// <summary>The share of the arena that an area is, in percent.</summary>
    public float GetPercentUnclamped(float areaToCompare) =>
        Math.Max(0, areaToCompare / MathUtils.GetPolygonSurface(Points) * 100);

    public void OnServiceInitialize() { }
}
