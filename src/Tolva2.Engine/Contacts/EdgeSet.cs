namespace Tolva2.Engine;

/// <summary>
/// The edges of a collider in world coordinates. Consecutive edges are grouped in bounding boxes, and these in larger ones, so
/// that a search near one point skips most edges.
/// </summary>
sealed class EdgeSet
{
    const int EdgesPerBox = 8;
    const int EdgesPerLargeBox = 128;

    /// <summary>Added to the radius of a search, so that rounding errors cannot exclude the closest edge.</summary>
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
        AddToLastBox(ref _boxes, EdgesPerBox, bounds);
        AddToLastBox(ref _largeBoxes, EdgesPerLargeBox, bounds);
        Bounds = Bounds.With(bounds);
        Count++;
    }

    /// <summary>Finds the closest point on the edges. Returns false if none is within the maximum distance.</summary>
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
                var closest = edge.ClosestPoint(point);
                var distance = Vector2.DistanceSquared(point, closest);
                if (distance <= best)
                {
                    best = distance;
                    nearest = closest;
                    found = true;
                }
            }
            if (best < before)
                search.NarrowArea(Bounds.Around(point, MathF.Sqrt(best) + RoundingMargin));
        }
        return found;
    }

    /// <summary>
    /// Whether the closed outlines that the edges form contain the point. A ray from there to the right then crosses an odd
    /// number of edges.
    /// </summary>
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

    /// <summary>Whether any edge is at most this far away from any edge of the other set.</summary>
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

    /// <summary>
    /// Returns how far along the path it first touches an edge, from 0 to 1, or a number above 1 if it touches none. The edges
    /// extend by the radius to all sides.
    /// </summary>
    public float GetFirstCrossingFraction(LineSegment path, float radius)
    {
        var best = float.MaxValue;
        foreach (var edges in FindEdgesNear(path.Bounds.Grown(radius)))
        foreach (var edge in edges)
            best = MathF.Min(best, path.GetCrossingFraction(edge, radius));
        return best;
    }

    void AddToLastBox(ref Bounds[] boxes, int edgesPerBox, Bounds bounds)
    {
        var box = Count / edgesPerBox;
        if (box == boxes.Length)
            Array.Resize(ref boxes, box * 2);
        boxes[box] = Count % edgesPerBox == 0 ? bounds : boxes[box].With(bounds);
    }

    EdgeEnumerator FindEdgesNear(Bounds area) => new(this, area);

    /// <summary>Enumerates the edges one bounding box at a time, and skips the boxes outside the given area.</summary>
    ref struct EdgeEnumerator(EdgeSet set, Bounds area)
    {
        int _next;

        public ReadOnlySpan<LineSegment> Current { get; private set; }

        public readonly EdgeEnumerator GetEnumerator() => this;

        /// <summary>Makes the rest of the enumeration skip the boxes outside a smaller area.</summary>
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
