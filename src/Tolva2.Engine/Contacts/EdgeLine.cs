/*
 * Stores a run of points in world coordinates and answers distance, inside and ray queries about
 * the edges between them. Edge i goes from point i to the next, and each group of 16 edges has a
 * bounding box that lets a query skip the group. Set rebuilds everything, while Add extends an
 * open line and measures only its last box again. Bounds covers all boxes and gives a first quick
 * answer to most queries.
 */
using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Connected edges in the world, open or as a ring. Neighbouring edges share a box, so that a question about one place
/// looks at few of them.
/// </summary>
sealed class EdgeLine(bool isClosed)
{
    const int EdgesPerBox = 16;

    Vector2[] _points = new Vector2[64];
    Bounds[] _boxes = new Bounds[8];
    int _count;

    public int Count => _count;

    /// <summary>
    /// A view of the current array, to be used before the next Set or Add, which may overwrite or
    /// replace it.
    /// </summary>
    public ReadOnlySpan<Vector2> Points => _points.AsSpan(0, _count);

    public Bounds Bounds { get; private set; } = Bounds.Empty;

    /// <summary>
    /// An open line of five points has four edges, and a ring of five has five. A ring of two
    /// points counts its one edge once.
    /// </summary>
    int EdgeCount => isClosed && _count > 2 ? _count : Math.Max(0, _count - 1);

    public void Clear()
    {
        _count = 0;
        Bounds = Bounds.Empty;
    }

    public void Set(ReadOnlySpan<Vector2> points, in Matrix4x4 toWorld)
    {
        Clear();
        // The old points need no copying, since all are overwritten. Growing at least twofold
        // keeps new arrays rare.
        if (_points.Length < points.Length)
            _points = new Vector2[Math.Max(points.Length, _points.Length * 2)];
        if (toWorld.IsIdentity)
            points.CopyTo(_points);
        else
            for (var i = 0; i < points.Length; i++)
                _points[i] = Vector2.Transform(points[i], toWorld);
        // Must be set before the boxes are measured, because EdgeCount and End depend on it.
        _count = points.Length;
        for (var edge = 0; edge < EdgeCount; edge += EdgesPerBox)
            MeasureBox(edge / EdgesPerBox);
        // A single point has no edge and thus no box, so its bounds are set here.
        if (EdgeCount == 0)
            Bounds = Bounds.Of(Points);
    }

    /// <summary>Adds a point at the end of an open line.</summary>
    public void Add(Vector2 point)
    {
        if (_count == _points.Length)
            Array.Resize(ref _points, _count * 2);
        _points[_count++] = point;
        if (_count == 1)
            Bounds = new(point, point);
        else
            MeasureBox((_count - 2) / EdgesPerBox);
    }

    /// <summary>The nearest place on the edges, if one lies within the limit.</summary>
    public bool TryNearest(Vector2 to, float limit, out Vector2 nearest)
    {
        nearest = default;
        var best = limit * limit;
        var found = false;
        // Nothing within the limit can exist if even the bounds are further away. Distances stay
        // squared, which avoids roots.
        if (Bounds.DistanceSquaredTo(to) > best)
            return false;
        if (_count == 1)
        {
            nearest = _points[0];
            return true;
        }
        var edges = EdgeCount;
        for (var first = 0; first < edges; first += EdgesPerBox)
        {
            // The best distance shrinks with each find, so later boxes are skipped more often.
            if (_boxes[first / EdgesPerBox].DistanceSquaredTo(to) > best)
                continue;
            var end = Math.Min(edges, first + EdgesPerBox);
            for (var i = first; i < end; i++)
            {
                var candidate = NearestOnEdge(to, _points[i], End(i));
                var distance = Vector2.DistanceSquared(to, candidate);
                if (distance > best)
                    continue;
                (best, nearest, found) = (distance, candidate, true);
            }
        }
        return found;
    }

    /// <summary>Whether the point lies inside the ring, by counting the edges to its right.</summary>
    public bool Contains(Vector2 point)
    {
        if (!Bounds.Contains(point))
            return false;
        var inside = false;
        for (var first = 0; first < _count; first += EdgesPerBox)
        {
            var box = _boxes[first / EdgesPerBox];
            // A box to the right of the point must not be skipped, as its edges may still be
            // crossed. Only those above, below or wholly to the left cannot matter.
            if (point.Y < box.Min.Y || point.Y > box.Max.Y || point.X > box.Max.X)
                continue;
            var end = Math.Min(_count, first + EdgesPerBox);
            for (var i = first; i < end; i++)
            {
                var (a, b) = (_points[i], End(i));
                // A corner at the height of the point counts as below it, so a ray through a
                // corner is not counted twice. Level edges fail the first test, which also
                // prevents a division by zero. For the point (1, 1) and an edge from (4, 0) to (4,
                // 2), the crossing is at 4, so the side flips.
                if (
                    a.Y > point.Y != b.Y > point.Y
                    && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X
                )
                    inside = !inside;
            }
        }
        return inside;
    }

    /// <summary>Whether an edge of the other line comes as near as this.</summary>
    public bool ComesNear(EdgeLine other, float distance)
    {
        if (!Bounds.Grown(distance).Overlaps(other.Bounds))
            return false;
        for (var i = 0; i < other.EdgeCount; i++)
        {
            var (a, b) = (other._points[i], other.End(i));
            // The other edge's box is grown by the distance, so the boxes of this line can be
            // compared as they are.
            var box = new Bounds(Vector2.Min(a, b), Vector2.Max(a, b)).Grown(distance);
            for (var first = 0; first < EdgeCount; first += EdgesPerBox)
            {
                if (!_boxes[first / EdgesPerBox].Overlaps(box))
                    continue;
                var end = Math.Min(EdgeCount, first + EdgesPerBox);
                for (var own = first; own < end; own++)
                    if (AreNear(_points[own], End(own), a, b, distance))
                        return true;
            }
        }
        return false;
    }

    /// <summary>The first place where a ray meets an edge, as a share of the ray.</summary>
    public float? Hit(Vector2 from, Vector2 way)
    {
        float? best = null;
        // The box around the whole ray, to skip groups of edges that it cannot reach.
        var box = Bounds.Empty.With(from).With(from + way);
        for (var first = 0; first < EdgeCount; first += EdgesPerBox)
        {
            if (!_boxes[first / EdgesPerBox].Overlaps(box))
                continue;
            var end = Math.Min(EdgeCount, first + EdgesPerBox);
            for (var i = first; i < end; i++)
                if (Crossing(from, way, _points[i], End(i)) is { } share && !(share >= best))
                    best = share;
        }
        return best;
    }

    public static Vector2 NearestOnEdge(Vector2 to, Vector2 a, Vector2 b)
    {
        var edge = b - a;
        var length = edge.LengthSquared();
        // An edge shorter than about a millionth counts as a point, to avoid dividing by zero.
        // Otherwise the share is clamped to the edge: from (0, 0) to (10, 0), the point (12, 3)
        // gives 1.2, so the end (10, 0) is nearest.
        return length < 1e-12f
            ? a
            : a + edge * Math.Clamp(Vector2.Dot(to - a, edge) / length, 0, 1);
    }

    /// <summary>
    /// Returns the share of the way at which it crosses the edge, or null. From (0, 0) along (4,
    /// 0), an edge from (1, -1) to (1, 1) is met at 2 / 8 = 0.25. Parallel lines give null, even if
    /// they overlap.
    /// </summary>
    static float? Crossing(Vector2 from, Vector2 way, Vector2 a, Vector2 b)
    {
        var edge = b - a;
        var turn = Maths.Cross(way, edge);
        if (MathF.Abs(turn) < 1e-12f)
            return null;
        var onRay = Maths.Cross(a - from, edge) / turn;
        var onEdge = Maths.Cross(a - from, way) / turn;
        return onRay is >= 0 and <= 1 && onEdge is >= 0 and <= 1 ? onRay : null;
    }

    static bool AreNear(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float distance)
    {
        if (Crossing(a, b - a, c, d) is not null)
            return true;
        var limit = distance * distance;
        // If two edges do not cross, their shortest distance is at one of the four ends. This also
        // covers parallel edges that overlap.
        return Vector2.DistanceSquared(a, NearestOnEdge(a, c, d)) <= limit
            || Vector2.DistanceSquared(b, NearestOnEdge(b, c, d)) <= limit
            || Vector2.DistanceSquared(c, NearestOnEdge(c, a, b)) <= limit
            || Vector2.DistanceSquared(d, NearestOnEdge(d, a, b)) <= limit;
    }

    /// <summary>
    /// After the last point comes the first, which closes a ring.
    /// </summary>
    Vector2 End(int edge) => _points[edge + 1 == _count ? 0 : edge + 1];

    void MeasureBox(int index)
    {
        if (index >= _boxes.Length)
            Array.Resize(ref _boxes, Math.Max(index + 1, _boxes.Length * 2));
        var first = index * EdgesPerBox;
        var end = Math.Min(EdgeCount, first + EdgesPerBox);
        // Starts with the first point of the group and adds the end of each edge, so the point
        // shared with the next group is in both boxes.
        var box = new Bounds(_points[first], _points[first]);
        for (var i = first; i < end; i++)
            box = box.With(End(i));
        _boxes[index] = box;
        // Bounds can only grow here, which is why Set clears them first.
        Bounds = Bounds.With(box);
    }
}
