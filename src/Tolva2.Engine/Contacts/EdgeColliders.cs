/*
 * Gives colliders made of edges their geometry queries, on top of EdgeLine, which holds the edges
 * in world coordinates. Place refills the lines from the local points and then measures the
 * bounds; Follow has to run before a query so that the lines match the object. OutlineCollider
 * uses one closed line for each ring, while ChainCollider uses a single open line that can grow
 * without being rebuilt.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>A shape made of edges.</summary>
public abstract class EdgeCollider : Collider
{
    internal readonly List<EdgeLine> Lines = [];

    /// <summary>Whether the inside belongs to the shape. A solid shape is only its edges.</summary>
    internal abstract bool IsFilled { get; }

    /// <summary>Half the thickness of the edges, in the world.</summary>
    internal float Thickness { get; private protected set; }

    public override bool Contains(Vector2 point)
    {
        Follow();
        return IsFilled && IsInside(point);
    }

    public override Vector2 ClosestPoint(Vector2 to)
    {
        if (Contains(to))
            return to;
        var (best, nearest) = (float.MaxValue, to);
        // Each line searches only within the best distance so far. Without any edges, the point
        // itself remains the result.
        foreach (var line in Lines)
            if (line.TryNearest(to, best, out var place))
                (best, nearest) = (Vector2.Distance(to, place), place);
        // The search finds a place on the middle of an edge; this step goes from there to its
        // surface.
        return nearest.MoveTowards(to, Thickness);
    }

    /// <summary>
    /// Counts rings by parity: a point in the outer ring and in a hole flips twice and is outside.
    /// The lines must already be up to date.
    /// </summary>
    internal bool IsInside(Vector2 point)
    {
        var inside = false;
        foreach (var line in Lines)
            inside ^= line.Contains(point);
        return inside;
    }

    internal bool IsWithin(Vector2 point, float distance)
    {
        foreach (var line in Lines)
            if (line.TryNearest(point, distance + Thickness, out _))
                return true;
        return IsFilled && IsInside(point);
    }

    internal override float? Hit(Vector2 from, Vector2 way)
    {
        // This call also makes the lines follow the object, which the search below needs even if
        // the shape is not filled.
        if (Contains(from))
            return 0;
        float? best = null;
        // A comparison with null is false, so the negated form accepts the first share found,
        // which a plain "less than" would not.
        foreach (var line in Lines)
            if (line.Hit(from, way) is { } share && !(share >= best))
                best = share;
        return best;
    }

    private protected void MeasureBounds()
    {
        var bounds = Bounds.Empty;
        foreach (var line in Lines)
            bounds = bounds.With(line.Bounds);
        CurrentBounds = bounds.Grown(Thickness);
    }
}

/// <summary>A surface with a ring as its outline, and perhaps holes.</summary>
public sealed class OutlineCollider : EdgeCollider
{
    IReadOnlyList<Vector2[]> _rings = [];

    internal override bool IsFilled => !IsSolid;

    /// <summary>The outer ring, then the holes, without a repeated last point.</summary>
    public IReadOnlyList<Vector2[]> Rings
    {
        get => _rings;
        set
        {
            // The arrays are kept, not copied. A point changed in them later has no effect until
            // the shape is placed again.
            _rings = value;
            Reshape();
        }
    }

    public void SetOutline(Vector2[] ring) => Rings = [ring];

    /// <summary>An upright rectangle around the object.</summary>
    public void SetBox(Vector2 size) =>
        SetOutline([
            -size / 2,
            new(size.X / 2, -size.Y / 2),
            size / 2,
            new(-size.X / 2, size.Y / 2),
        ]);

    private protected override void Place(in Matrix4x4 toWorld)
    {
        // Lines are reused and never removed. After a change from three rings to one, the last two
        // are emptied and no longer count in any query.
        while (Lines.Count < _rings.Count)
            Lines.Add(new(isClosed: true));
        for (var i = 0; i < Lines.Count; i++)
            if (i < _rings.Count)
                Lines[i].Set(_rings[i], toWorld);
            else
                Lines[i].Clear();
        MeasureBounds();
    }
}

/// <summary>An open line with a thickness, which grows cheaply at its end.</summary>
public sealed class ChainCollider : EdgeCollider
{
    readonly List<Vector2> _points = [];

    public ChainCollider() => Lines.Add(new(isClosed: false));

    internal override bool IsFilled => false;

    public int Count => _points.Count;

    public IReadOnlyList<Vector2> Points => _points;

    /// <summary>Half the thickness.</summary>
    public float Radius
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    }

    public void Add(Vector2 point)
    {
        // Must run before the point is stored. Otherwise a pending Place would already include it,
        // and the line would get it twice.
        Follow();
        _points.Add(point);
        Lines[0].Add(Vector2.Transform(point, Object.ToWorldMatrix));
        MeasureBounds();
    }

    public void SetPoints(ReadOnlySpan<Vector2> points)
    {
        _points.Clear();
        _points.AddRange(points);
        Reshape();
    }

    public void Clear() => SetPoints([]);

    private protected override void Place(in Matrix4x4 toWorld)
    {
        // Must be set before MeasureBounds, which grows the bounds by it.
        Thickness = WorldRadius(Radius);
        Lines[0].Set(CollectionsMarshal.AsSpan(_points), toWorld);
        MeasureBounds();
    }
}
