namespace Tolva2.Tests.Geometry;

static class RingChecks
{
    /// <summary>What is nearer than this touches. Outlines are rounded to a ten-thousandth of a unit.</summary>
    const float Near = 0.0002f;

    /// <summary>Whether two edges cross so that each of the four ends lies clearly beyond the other edge.</summary>
    public static bool CrossesItself(Vector2[] ring)
    {
        var edges = new (Vector2 From, Vector2 To)[ring.Length];
        for (var i = 0; i < ring.Length; i++)
            edges[i] = (ring[i], ring[(i + 1) % ring.Length]);
        Array.Sort(edges, (a, b) => Left(a).CompareTo(Left(b)));
        for (var i = 0; i < edges.Length; i++)
        for (var n = i + 1; n < edges.Length && Left(edges[n]) <= Right(edges[i]); n++)
            if (AreParted(edges[i], edges[n]) && AreParted(edges[n], edges[i]))
                return true;
        return false;

        static float Left((Vector2 From, Vector2 To) edge) => Math.Min(edge.From.X, edge.To.X);
        static float Right((Vector2 From, Vector2 To) edge) => Math.Max(edge.From.X, edge.To.X);
    }

    /// <summary>Whether the edge has the two ends of the other one on its two sides.</summary>
    static bool AreParted((Vector2 From, Vector2 To) edge, (Vector2 From, Vector2 To) other)
    {
        var along = (edge.To - edge.From).NormalizedOrZero();
        var from = Maths.Cross(along, other.From - edge.From);
        var to = Maths.Cross(along, other.To - edge.From);
        return Math.Min(from, to) < -Near && Math.Max(from, to) > Near;
    }
}
