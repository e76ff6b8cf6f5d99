namespace Tolva2.Engine;

/// <summary>
/// Base class for flat shapes that move with their object and detect contacts. After each physics step, the object's components
/// get contact callbacks, such as <see cref="Component.OnContactBegan"/>. Methods like <see cref="Contains"/> work even while the
/// collider is disabled.
/// </summary>
public abstract class Collider : Component
{
    const int OutOfDate = -1;

    int _edgesVersion = OutOfDate;

    public Bounds Bounds => WorldEdges.Bounds.Grown(EdgeRadius);

    /// <summary>Number of the collider in order of creation. Sorting by it makes results and callbacks repeatable.</summary>
    internal int CreationOrder { get; private set; }

    /// <summary>The edges of the shape in world coordinates. They are rebuilt if the object has moved.</summary>
    internal EdgeSet WorldEdges
    {
        get
        {
            if (!AreEdgesUpToDate)
                BuildWorldEdges();
            return field;
        }
        private set;
    } = new();

    /// <summary>Radius of the shape around its edges, in world units: that of a circle, or half a line's thickness.</summary>
    internal float EdgeRadius { get; private protected set; }

    /// <summary>Whether the shape includes the area that its edges enclose, instead of being only a line.</summary>
    private protected virtual bool IncludesInterior => false;

    private protected bool AreEdgesUpToDate =>
        _edgesVersion != OutOfDate && _edgesVersion == Object.PlacementVersion;

    public bool Contains(Vector2 point) => IsWithin(0, point);

    /// <summary>Whether the point is inside the shape or at most this far away from it.</summary>
    public bool IsWithin(float distance, Vector2 point)
    {
        var shape = WorldEdges;
        var reach = distance + EdgeRadius;
        return shape.Bounds.DistanceSquaredTo(point) <= reach * reach
            && (Encloses(point) || shape.TryGetClosestPoint(point, reach, out _));
    }

    /// <summary>Returns the point of the shape closest to the given one, or the given point itself if it is inside.</summary>
    public Vector2 ClosestPoint(Vector2 to)
    {
        if (Contains(to) || !WorldEdges.TryGetClosestPoint(to, float.MaxValue, out var nearest))
            return to;
        return nearest.MoveTowards(to, EdgeRadius);
    }

    public bool Touches(Collider other) => IsWithin(0, other);

    internal bool Encloses(Vector2 point) => IncludesInterior && WorldEdges.Encloses(point);

    internal bool IsWithin(float distance, Collider other)
    {
        var (shape, otherShape) = (WorldEdges, other.WorldEdges);
        var reach = distance + EdgeRadius + other.EdgeRadius;
        return shape.Bounds.Grown(reach).Overlaps(otherShape.Bounds)
            && (
                Encloses(otherShape.Start)
                || other.Encloses(shape.Start)
                || shape.AreWithin(reach, otherShape)
            );
    }

    /// <summary>Returns how far along the path it enters the shape, from 0 to 1, or a number above 1 if it does not.</summary>
    internal float GetEntryFraction(LineSegment path) =>
        Contains(path.From) ? 0 : WorldEdges.GetFirstCrossingFraction(path, EdgeRadius);

    /// <summary>Called by subclasses when their shape has changed, so that <see cref="WorldEdges"/> are rebuilt.</summary>
    private protected void InvalidateEdges() => _edgesVersion = OutOfDate;

    private protected abstract void BuildWorldEdges(EdgeSet edges, in Matrix4x4 toWorld);

    protected override void OnCreated()
    {
        CreationOrder = PhysicsWorld.AssignCreationOrder();
        PhysicsWorld.Add(this);
    }

    protected override void OnDestroyed() => PhysicsWorld.Remove(this);

    void BuildWorldEdges()
    {
        // Read the matrix before the version: until it is read, the version does not count further moves of a parent object.
        ref readonly var toWorld = ref Object.ToWorldMatrix;
        _edgesVersion = Object.PlacementVersion;
        WorldEdges.Clear();
        BuildWorldEdges(WorldEdges, toWorld);
    }
}
