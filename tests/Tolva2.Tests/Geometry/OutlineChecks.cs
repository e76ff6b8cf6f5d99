namespace Tolva2.Tests.Geometry;

static class OutlineChecks
{
    /// <summary>Distance below which two points or edges count as touching. Outlines are rounded to 0.0001 units.</summary>
    const float TouchDistance = 0.0002f;

    /// <summary>Whether two edges of the outline cross. Edges that only touch do not count.</summary>
    public static bool CrossesItself(Vector2[] outline)
    {
        var edges = new (Vector2 From, Vector2 To)[outline.Length];
        for (var i = 0; i < outline.Length; i++)
            edges[i] = (outline[i], outline[(i + 1) % outline.Length]);
        Array.Sort(edges, (a, b) => Left(a).CompareTo(Left(b)));
        for (var i = 0; i < edges.Length; i++)
        for (var n = i + 1; n < edges.Length && Left(edges[n]) <= Right(edges[i]); n++)
            if (SeparatesEnds(edges[i], edges[n]) && SeparatesEnds(edges[n], edges[i]))
                return true;
        return false;

        static float Left((Vector2 From, Vector2 To) edge) => Math.Min(edge.From.X, edge.To.X);
        static float Right((Vector2 From, Vector2 To) edge) => Math.Max(edge.From.X, edge.To.X);
    }

    /// <summary>Whether the two ends of otherEdge lie on different sides of the line through edge.</summary>
    static bool SeparatesEnds((Vector2 From, Vector2 To) edge, (Vector2 From, Vector2 To) otherEdge)
    {
        var along = (edge.To - edge.From).NormalizedOrZero();
        var from = Maths.Cross(along, otherEdge.From - edge.From);
        var to = Maths.Cross(along, otherEdge.To - edge.From);
        return Math.Min(from, to) < -TouchDistance && Math.Max(from, to) > TouchDistance;
    }
}
