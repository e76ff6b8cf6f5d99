using System.Runtime.InteropServices;

namespace Tolva2.Geometry;

/// <summary>Calculations on outlines (lists of points in either direction). The first point is not repeated at the end.</summary>
public static class MathUtils
{
    public static float GetPolygonSurface(IReadOnlyList<Vector2> path) =>
        (float)Math.Abs(GetSignedArea(path.AsSpan()));

    /// <summary>Returns the area of the outline, which is negative if its points run clockwise.</summary>
    internal static double GetSignedArea(ReadOnlySpan<Vector2> path)
    {
        if (path.Length < 3)
            return 0;
        var sum = 0.0;
        var before = path[^1];
        foreach (var point in path)
        {
            sum += ((double)before.X - point.X) * ((double)before.Y + point.Y);
            before = point;
        }
        return sum / 2;
    }

    /// <summary>Returns the points as a span. Those of an array or a List are not copied.</summary>
    internal static ReadOnlySpan<Vector2> AsSpan(this IReadOnlyList<Vector2> points) =>
        points switch
        {
            Vector2[] array => array,
            List<Vector2> list => CollectionsMarshal.AsSpan(list),
            _ => points.ToArray(),
        };
}
