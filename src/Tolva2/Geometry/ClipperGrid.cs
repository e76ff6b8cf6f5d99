using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>
/// The whole numbers that outlines are clipped on, 10,000 to a unit. A point that came from the grid finds back to the
/// same place, so land does not creep from one operation to the next.
/// </summary>
static class ClipperGrid
{
    public static bool ThinAll = Environment.GetEnvironmentVariable("THIN") != "0";
    public const double Scale = 10000;

    public static Point64 ToGrid(this Vector2 point) =>
        new((long)Math.Round(point.X * Scale), (long)Math.Round(point.Y * Scale));

    public static Vector2 FromGrid(this Point64 point) =>
        new((float)(point.X / Scale), (float)(point.Y / Scale));

    /// <summary>Copies an outline, always counter-clockwise: outlines that run against each other would cancel out.</summary>
    public static void Read(this Path64 path, IReadOnlyList<Vector2> outline)
    {
        var points = outline.AsSpan();
        path.Clear();
        path.EnsureCapacity(points.Length);
        foreach (var point in points)
            path.Add(point.ToGrid());
        if (MathUtils.SignedSurface(points) < 0)
            path.Reverse();
        if (ThinAll)
            RingSpacing.Thin(path);
    }

    public static Vector2[] ToOutline(this Path64 path)
    {
        var outline = new Vector2[path.Count];
        for (var i = 0; i < outline.Length; i++)
            outline[i] = path[i].FromGrid();
        return outline;
    }
}
