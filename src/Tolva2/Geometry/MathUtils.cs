using System.Runtime.InteropServices;

namespace Tolva2.Geometry;

/// <summary>Sums on outlines: rings of points without a repeated last one, in either direction.</summary>
public static class MathUtils
{
    public static float GetPolygonSurface(IReadOnlyList<Vector2> path) =>
        (float)Math.Abs(GetSignedArea(path.AsSpan()));

    /// <summary>The area, below zero where the ring runs clockwise.</summary>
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

    /// <summary>The points of an array or a list without copying them.</summary>
    internal static ReadOnlySpan<Vector2> AsSpan(this IReadOnlyList<Vector2> points) =>
        points switch
        {
            Vector2[] array => array,
            List<Vector2> list => CollectionsMarshal.AsSpan(list),
            _ => points.ToArray(),
        };
}
