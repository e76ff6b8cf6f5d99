using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// The edges of a shape, in the world. Neighbouring edges share a box, so that a question about one place looks at few
/// of them.
/// </summary>
sealed class EdgeSet
{
    const int EdgesPerBox = 16;

    Edge[] _edges = new Edge[4];
    Bounds[] _boxes = new Bounds[1];

    public int Count { get; private set; }

    public Bounds Bounds { get; private set; } = Bounds.Empty;

    public Vector2 Start => _edges[0].From;

    public void Clear()
    {
        Count = 0;
        Bounds = Bounds.Empty;
    }

    public void Add(Vector2 from, Vector2 to)
    {
        if (Count == _edges.Length)
            Array.Resize(ref _edges, Count * 4);
        var box = Count / EdgesPerBox;
        if (box == _boxes.Length)
            Array.Resize(ref _boxes, box * 4);
        var edge = new Edge(from, to);
        _boxes[box] = Count % EdgesPerBox == 0 ? edge.Bounds : _boxes[box].With(edge.Bounds);
        _edges[Count++] = edge;
        Bounds = Bounds.With(edge.Bounds);
    }

    /// <summary>The nearest place on the edges, if one lies within the limit.</summary>
    public bool TryNearest(Vector2 to, float limit, out Vector2 nearest)
    {
        nearest = default;
        var found = false;
        var best = limit * limit;
        for (var first = 0; first < Count; first += EdgesPerBox)
        {
            if (_boxes[first / EdgesPerBox].DistanceSquaredTo(to) > best)
                continue;
            foreach (var edge in EdgesFrom(first))
            {
                var place = edge.Nearest(to);
                var distance = Vector2.DistanceSquared(to, place);
                if (distance <= best)
                    (best, nearest, found) = (distance, place, true);
            }
        }
        return found;
    }

    /// <summary>Whether the edges, read as rings, have the point inside: then a ray from it meets an odd number of them.</summary>
    public bool Enclose(Vector2 point)
    {
        if (!Bounds.Contains(point))
            return false;
        var isInside = false;
        for (var first = 0; first < Count; first += EdgesPerBox)
        {
            ref readonly var box = ref _boxes[first / EdgesPerBox];
            if (point.Y < box.Min.Y || point.Y > box.Max.Y || point.X > box.Max.X)
                continue;
            foreach (var edge in EdgesFrom(first))
                isInside ^= edge.IsRightOf(point);
        }
        return isInside;
    }

    /// <summary>Whether any two edges come as near to each other as this.</summary>
    public bool AreWithin(float distance, EdgeSet others)
    {
        if (Count < others.Count)
            return others.AreWithin(distance, this);
        foreach (var other in others._edges.AsSpan(0, others.Count))
        {
            var around = other.Bounds.Grown(distance);
            for (var first = 0; first < Count; first += EdgesPerBox)
            {
                if (!_boxes[first / EdgesPerBox].Overlaps(around))
                    continue;
                foreach (var edge in EdgesFrom(first))
                    if (edge.IsWithin(distance, other))
                        return true;
            }
        }
        return false;
    }

    /// <summary>The share of a way after which it meets an edge that is so thick; more than 1 when it meets none.</summary>
    public float Crossing(Edge way, float thickness)
    {
        var best = float.MaxValue;
        var around = way.Bounds.Grown(thickness);
        for (var first = 0; first < Count; first += EdgesPerBox)
        {
            if (!_boxes[first / EdgesPerBox].Overlaps(around))
                continue;
            foreach (var edge in EdgesFrom(first))
                best = MathF.Min(best, way.Crossing(edge, thickness));
        }
        return best;
    }

    ReadOnlySpan<Edge> EdgesFrom(int first) =>
        _edges.AsSpan(first, Math.Min(EdgesPerBox, Count - first));
}
