using System.Numerics;

namespace Tolva2.Engine;

/// <summary>An open line through at least two points, which grows cheaply at its end.</summary>
public sealed class ChainCollider : WallCollider
{
    readonly List<Vector2> _points = [];

    public IReadOnlyList<Vector2> Points => _points;

    /// <summary>Half the thickness of the line in the world, whatever the scale of the object.</summary>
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
