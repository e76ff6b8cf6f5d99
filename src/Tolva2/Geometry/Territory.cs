namespace Tolva2.Geometry;

/// <summary>How land grows and shrinks, as plain geometry.</summary>
public static class Territory
{
    static readonly List<Vector2> Forwards = [];
    static readonly List<Vector2> Backwards = [];

    /// <summary>What a trail encloses between the places where it left the land and came back, without the land itself.</summary>
    public static Vector2[] LoopOf(Vector2[] land, IReadOnlyList<Vector2> trail)
    {
        var start = NearestPoint(land, trail[0]);
        var end = NearestPoint(land, trail[^1]);
        Close(land, start, end, 1, trail, Forwards);
        Close(land, start, end, land.Length - 1, trail, Backwards);
        // One of the two loops runs around the land, so it is the larger one.
        var isForwards =
            MathUtils.GetPolygonSurface(Forwards) < MathUtils.GetPolygonSurface(Backwards);
        return (isForwards ? Forwards : Backwards).ToArray();
    }

    public static int NearestPoint(IReadOnlyList<Vector2> ring, Vector2 to)
    {
        var points = ring.AsSpan();
        var (nearest, least) = (0, float.MaxValue);
        for (var i = 0; i < points.Length; i++)
        {
            var distance = Vector2.DistanceSquared(points[i], to);
            if (distance < least)
                (nearest, least) = (i, distance);
        }
        return nearest;
    }

    /// <summary>Walks along the land from the exit to the entry, and back along the trail.</summary>
    static void Close(
        Vector2[] land,
        int start,
        int end,
        int step,
        IReadOnlyList<Vector2> trail,
        List<Vector2> loop
    )
    {
        loop.Clear();
        for (var i = start; i != end; i = (i + step) % land.Length)
            loop.Add(land[i]);
        loop.Add(land[end]);
        for (var i = trail.Count - 1; i >= 0; i--)
            loop.Add(trail[i]);
    }
}
