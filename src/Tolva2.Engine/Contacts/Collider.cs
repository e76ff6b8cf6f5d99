using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// A shape in the plane of the world that follows its object. After each physics step the components beside it hear what
/// it touches. Questions about the shape itself are answered also while it is switched off.
/// </summary>
public abstract class Collider : Component
{
    const int OutOfDate = -1;

    int _edgesVersion = OutOfDate;

    public Bounds Bounds => WorldEdges.Bounds.Grown(EdgeRadius);

    /// <summary>Counts the colliders; the elder comes first wherever an order must repeat.</summary>
    internal int CreationOrder { get; private set; }

    /// <summary>The edges as they lie in the world now.</summary>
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

    /// <summary>How far the shape reaches beyond its edges, in the world.</summary>
    internal float EdgeRadius { get; private protected set; }

    /// <summary>Whether the shape is also what the edges enclose.</summary>
    private protected virtual bool IncludesInterior => false;

    private protected bool AreEdgesUpToDate =>
        _edgesVersion != OutOfDate && _edgesVersion == Object.PlacementVersion;

    public bool Contains(Vector2 point) => IsWithin(0, point);

    /// <summary>Whether the shape comes as near to the point as this.</summary>
    public bool IsWithin(float distance, Vector2 point)
    {
        var shape = WorldEdges;
        var reach = distance + EdgeRadius;
        return shape.Bounds.DistanceSquaredTo(point) <= reach * reach
            && (Encloses(point) || shape.TryGetClosestPoint(point, reach, out _));
    }

    /// <summary>The nearest place of the shape; the point itself where it lies inside.</summary>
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

    /// <summary>The share of the way after which it enters the shape; more than 1 when it does not.</summary>
    internal float GetEntryFraction(LineSegment path) =>
        Contains(path.From) ? 0 : WorldEdges.GetFirstCrossingFraction(path, EdgeRadius);

    /// <summary>Says that the shape changed on its object.</summary>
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
        // Reading the matrix settles the placement that the version stands for.
        ref readonly var toWorld = ref Object.ToWorldMatrix;
        _edgesVersion = Object.PlacementVersion;
        WorldEdges.Clear();
        BuildWorldEdges(WorldEdges, toWorld);
    }
}
