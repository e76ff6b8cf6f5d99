using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// The edges of a shape, in the world. Neighbouring edges share a box, and neighbouring boxes a larger one, so that a
/// question about one place looks at few of them.
/// </summary>
sealed class EdgeSet
{
    const int EdgesPerBox = 8;
    const int EdgesPerLargeBox = 128;

    /// <summary>More than rounding can make of a distance.</summary>
    const float RoundingMargin = 0.01f;

    LineSegment[] _edges = new LineSegment[4];
    Bounds[] _boxes = new Bounds[1];
    Bounds[] _largeBoxes = new Bounds[1];

    public int Count { get; private set; }

    public Bounds Bounds { get; private set; } = Bounds.Empty;

    public Vector2 Start => _edges[0].From;

    public void Clear()
    {
        Count = 0;
        Bounds = Bounds.Empty;
    }

    /// <summary>Makes room for so many more edges.</summary>
    public void ReserveCapacity(int additionalEdges)
    {
        if (_edges.Length < Count + additionalEdges)
            Array.Resize(ref _edges, Count + additionalEdges);
    }

    public void Add(Vector2 from, Vector2 to)
    {
        var edge = new LineSegment(from, to);
        var bounds = edge.Bounds;
        if (Count == _edges.Length)
            Array.Resize(ref _edges, Count * 2);
        _edges[Count] = edge;
        Enlarge(ref _boxes, EdgesPerBox, bounds);
        Enlarge(ref _largeBoxes, EdgesPerLargeBox, bounds);
        Bounds = Bounds.With(bounds);
        Count++;
    }

    /// <summary>The nearest place on the edges, if one lies within the limit.</summary>
    public bool TryGetClosestPoint(Vector2 point, float maxDistance, out Vector2 nearest)
    {
        nearest = default;
        var found = false;
        var best = maxDistance * maxDistance;
        var search = FindEdgesNear(Bounds.Around(point, maxDistance));
        while (search.MoveNext())
        {
            var before = best;
            foreach (var edge in search.Current)
            {
                var place = edge.ClosestPoint(point);
                var distance = Vector2.DistanceSquared(point, place);
                if (distance <= best)
                    (best, nearest, found) = (distance, place, true);
            }
            if (best < before)
                search.NarrowArea(Bounds.Around(point, MathF.Sqrt(best) + RoundingMargin));
        }
        return found;
    }

    /// <summary>Whether the edges, read as rings, have the point inside: a ray to the right then meets an odd number.</summary>
    public bool Encloses(Vector2 point)
    {
        if (!Bounds.Contains(point))
            return false;
        var isInside = false;
        foreach (var edges in FindEdgesNear(new(point, point with { X = float.PositiveInfinity })))
        foreach (var edge in edges)
            isInside ^= edge.CrossesRayToRight(point);
        return isInside;
    }

    /// <summary>Whether any two edges come as near to each other as this.</summary>
    public bool AreWithin(float distance, EdgeSet others)
    {
        if (Count < others.Count)
            return others.AreWithin(distance, this);
        foreach (var other in others._edges.AsSpan(0, others.Count))
        foreach (var edges in FindEdgesNear(other.Bounds.Grown(distance)))
        foreach (var edge in edges)
            if (edge.IsWithin(distance, other))
                return true;
        return false;
    }

    /// <summary>The share of a way after which it meets an edge that is so thick; more than 1 when it meets none.</summary>
    public float GetFirstCrossingFraction(LineSegment path, float thickness)
    {
        var best = float.MaxValue;
        foreach (var edges in FindEdgesNear(path.Bounds.Grown(thickness)))
        foreach (var edge in edges)
            best = MathF.Min(best, path.GetCrossingFraction(edge, thickness));
        return best;
    }

    void Enlarge(ref Bounds[] boxes, int edgesPerBox, Bounds bounds)
    {
        var box = Count / edgesPerBox;
        if (box == boxes.Length)
            Array.Resize(ref boxes, box * 2);
        boxes[box] = Count % edgesPerBox == 0 ? bounds : boxes[box].With(bounds);
    }

    EdgeEnumerator FindEdgesNear(Bounds area) => new(this, area);

    /// <summary>Goes through the edges, box by box, and leaves out the boxes that lie elsewhere.</summary>
    ref struct EdgeEnumerator(EdgeSet set, Bounds area)
    {
        int _next;

        public ReadOnlySpan<LineSegment> Current { get; private set; }

        public readonly EdgeEnumerator GetEnumerator() => this;

        /// <summary>What comes next needs to lie no farther away.</summary>
        public void NarrowArea(Bounds smallerArea) => area = smallerArea;

        public bool MoveNext()
        {
            while (_next < set.Count)
            {
                if (
                    _next % EdgesPerLargeBox == 0
                    && !set._largeBoxes[_next / EdgesPerLargeBox].Overlaps(area)
                )
                {
                    _next += EdgesPerLargeBox;
                    continue;
                }
                var first = _next;
                _next += EdgesPerBox;
                if (!set._boxes[first / EdgesPerBox].Overlaps(area))
                    continue;
                Current = set._edges.AsSpan(first, Math.Min(EdgesPerBox, set.Count - first));
                return true;
            }
            return false;
        }
    }
}
