namespace Tolva2.Engine;

/// <summary>An upright rectangle in the world, in world units. Min is its lower left corner, Max the upper right one.</summary>
public readonly record struct Bounds(Vector2 Min, Vector2 Max)
{
    /// <summary>Bounds that contain nothing, as a start for adding points with <see cref="With(Vector2)"/>.</summary>
    public static readonly Bounds Empty = new(
        new(float.PositiveInfinity),
        new(float.NegativeInfinity)
    );

    public Vector2 Centre => (Min + Max) / 2;
    public Vector2 Size => Max - Min;

    public static Bounds Of(ReadOnlySpan<Vector2> points)
    {
        var bounds = Empty;
        foreach (var point in points)
            bounds = bounds.With(point);
        return bounds;
    }

    public static Bounds Around(Vector2 centre, float radius) =>
        new(centre - new Vector2(radius), centre + new Vector2(radius));

    public Bounds With(Vector2 point) => new(Vector2.Min(Min, point), Vector2.Max(Max, point));

    public Bounds With(Bounds other) =>
        new(Vector2.Min(Min, other.Min), Vector2.Max(Max, other.Max));

    public Bounds Grown(float margin) => new(Min - new Vector2(margin), Max + new Vector2(margin));

    public Bounds Moved(Vector2 offset) => new(Min + offset, Max + offset);

    public bool Contains(Vector2 point) =>
        point.X >= Min.X && point.X <= Max.X && point.Y >= Min.Y && point.Y <= Max.Y;

    public bool Overlaps(Bounds other) =>
        Min.X <= other.Max.X
        && other.Min.X <= Max.X
        && Min.Y <= other.Max.Y
        && other.Min.Y <= Max.Y;

    public float DistanceSquaredTo(Vector2 point) =>
        Vector2.DistanceSquared(point, Vector2.Clamp(point, Min, Max));
}
