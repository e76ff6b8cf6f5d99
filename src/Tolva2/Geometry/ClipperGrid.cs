using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>
/// The whole numbers that outlines are clipped on, 10,000 to a unit. A point that came from the grid finds back to the
/// same place, so borders do not creep from one operation to the next.
/// </summary>
static class ClipperGrid
{
    public const int Scale = 10000;

    /// <summary>An edge of a unit that was rounded up still counts as one.</summary>
    const double Rounding = 0.001;

    public static Point64 ToGrid(this Vector2 point) =>
        new((double)point.X * Scale, (double)point.Y * Scale);

    public static Vector2 FromGrid(this Point64 point) =>
        new((float)(point.X / (double)Scale), (float)(point.Y / (double)Scale));

    /// <summary>Copies an outline, always counter-clockwise: those that run against each other would cancel out.</summary>
    public static void AddOutline(this Path64 path, IReadOnlyList<Vector2> outline)
    {
        var points = outline.AsSpan();
        foreach (var point in points)
            path.Add(point.ToGrid());
        if (MathUtils.GetSignedArea(points) < 0)
            path.Reverse();
    }

    /// <summary>Copies a ring and puts points on its way, so that no edge is longer than a unit.</summary>
    public static void AddSubdividedOutline(this Path64 path, Path64 outline)
    {
        var from = outline[^1];
        foreach (var to in outline)
        {
            var edge = to - from;
            var length = Math.Sqrt(edge.X * edge.X + edge.Y * edge.Y) / Scale;
            var parts = Math.Ceiling(length - Rounding);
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
            outline[i] = path[i].FromGrid();
        return outline;
    }
}
