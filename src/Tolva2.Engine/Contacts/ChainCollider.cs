namespace Tolva2.Engine;

/// <summary>Collider in the form of an open line, such as a trail. Adding a point at the end is fast.</summary>
public sealed class ChainCollider : WallCollider
{
    readonly List<Vector2> _points = [];

    public IReadOnlyList<Vector2> Points => _points;

    /// <summary>Half the thickness of the line, in world units. The object's scale does not change it.</summary>
    public float Radius
    {
        get => EdgeRadius;
        set => EdgeRadius = value;
    }

    public void Add(Vector2 point)
    {
        var isPlaced = AreEdgesUpToDate;
        _points.Add(point);
        if (isPlaced && _points.Count > 1)
            WorldEdges.Add(LocalToWorld(_points[^2]), LocalToWorld(point));
    }

    public void SetPoints(params ReadOnlySpan<Vector2> points)
    {
        _points.Clear();
        _points.AddRange(points);
        InvalidateEdges();
    }

    public void Clear() => SetPoints();

    private protected override void BuildWorldEdges(EdgeSet edges, in Matrix4x4 toWorld)
    {
        for (var i = 1; i < _points.Count; i++)
            edges.Add(
                Vector2.Transform(_points[i - 1], toWorld),
                Vector2.Transform(_points[i], toWorld)
            );
    }

    Vector2 LocalToWorld(Vector2 point) => Vector2.Transform(point, Object.ToWorldMatrix);
}
