using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>
/// Converts between world coordinates and the integers of the clipping library: 10,000 for a world unit. Converting a point back
/// and forth does not move it, so that borders stay in place over many operations.
/// </summary>
static class ClipperGrid
{
    public const int Scale = 10000;

    /// <summary>How much longer than a world unit an edge may be, due to rounding, without being divided.</summary>
    const double RoundingTolerance = 0.001;

    public static Point64 WorldToGrid(this Vector2 point) =>
        new((double)point.X * Scale, (double)point.Y * Scale);

    public static Vector2 GridToWorld(this Point64 point) =>
        new((float)(point.X / (double)Scale), (float)(point.Y / (double)Scale));

    /// <summary>Adds the points of an outline counter-clockwise, because outlines with opposite directions cancel out.</summary>
    public static void AddOutline(this Path64 path, IReadOnlyList<Vector2> outline)
    {
        var points = outline.AsSpan();
        foreach (var point in points)
            path.Add(point.WorldToGrid());
        if (MathUtils.GetSignedArea(points) < 0)
            path.Reverse();
    }

    /// <summary>Adds the points of an outline, with new ones in between, so that no edge is longer than a world unit.</summary>
    public static void AddSubdividedOutline(this Path64 path, Path64 outline)
    {
        var from = outline[^1];
        foreach (var to in outline)
        {
            var edge = to - from;
            var length = Math.Sqrt(edge.X * edge.X + edge.Y * edge.Y) / Scale;
            var parts = Math.Ceiling(length - RoundingTolerance);
            for (var i = 1; i < parts; i++)
                path.Add(new Point64(from.X + edge.X * i / parts, from.Y + edge.Y * i / parts));
            path.Add(to);
            from = to;
        }
    }

    public static Vector2[] ToOutline(this Path64 path)
    {
        var outline = new Vector2[path.Count];
        for (var i = 0; i < outline.Length; i++)
            outline[i] = path[i].GridToWorld();
        return outline;
    }
}
