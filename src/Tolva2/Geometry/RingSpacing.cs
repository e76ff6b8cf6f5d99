using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>
/// Keeps the points of a ring about evenly dense. Each capture adds points, so those that hardly bend the line go; and no
/// edge is longer than a unit, since the place where a trail leaves or comes back is found by the nearest point.
/// </summary>
static class RingSpacing
{
    const double LongestEdge = ClipperGrid.Scale;
    const double LongestPart = 0.999 * LongestEdge;

    /// <summary>How far the line may move.</summary>
    const double Tolerance = 0.005 * ClipperGrid.Scale;

    /// <summary>
    /// Takes out what one short edge can stand for. Two parts of the ring that nearly touch may cross afterwards, so this
    /// comes before the ring is clipped, not after it.
    /// </summary>
    public static void Thin(Path64 ring)
    {
        if (ring.Count < 4)
            return;
        var first = ring[0];
        var kept = 0;
        for (var start = 0; start < ring.Count; )
        {
            var end = start + 1;
            while (end < ring.Count && IsNearlyStraight(ring, start, end + 1, first))
                end++;
            ring[kept++] = ring[start];
            start = end;
        }
        ring.RemoveRange(kept, ring.Count - kept);
    }

    /// <summary>Writes the ring into the other path and puts points on its long edges.</summary>
    public static void Fill(Path64 ring, Path64 into)
    {
        into.Clear();
        var from = ring[^1];
        foreach (var to in ring)
        {
            var edge = to - from;
            var length = LengthOf(edge);
            var parts = length <= LongestEdge ? 1 : Math.Ceiling(length / LongestPart);
            for (var i = 1; i < parts; i++)
                into.Add(new(from.X + edge.X * i / parts, from.Y + edge.Y * i / parts));
            into.Add(to);
            from = to;
        }
    }

    static bool IsNearlyStraight(Path64 ring, int start, int end, Point64 first)
    {
        var from = ring[start];
        var edge = (end == ring.Count ? first : ring[end]) - from;
        var length = LengthOf(edge);
        if (length is 0 or > LongestEdge)
            return false;
        for (var i = start + 1; i < end; i++)
        {
            var way = ring[i] - from;
            var along = ((double)way.X * edge.X + (double)way.Y * edge.Y) / length;
            var beside = ((double)way.X * edge.Y - (double)way.Y * edge.X) / length;
            if (Math.Abs(beside) > Tolerance || along < 0 || along > length)
                return false;
        }
        return true;
    }

    static double LengthOf(Point64 edge) =>
        Math.Sqrt((double)edge.X * edge.X + (double)edge.Y * edge.Y);
}
