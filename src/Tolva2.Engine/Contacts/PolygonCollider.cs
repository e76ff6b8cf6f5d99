namespace Tolva2.Engine;

/// <summary>Collider in the form of a polygon, which can have holes.</summary>
public sealed class PolygonCollider : WallCollider
{
    Vector2[][] _outlineAndHoles = [];

    private protected override bool IncludesInterior => true;

    /// <summary>
    /// Sets the shape: first the outer outline, then those of the holes. The first point is not repeated at the end. The arrays
    /// are kept, not copied, so do not change them afterwards.
    /// </summary>
    public void SetOutline(params ReadOnlySpan<Vector2[]> outlineAndHoles)
    {
        if (_outlineAndHoles.Length != outlineAndHoles.Length)
            _outlineAndHoles = new Vector2[outlineAndHoles.Length][];
        outlineAndHoles.CopyTo(_outlineAndHoles);
        InvalidateEdges();
    }

    /// <summary>Makes the collider a rectangle. Its centre is relative to the object.</summary>
    public void SetBox(Vector2 size, Vector2 centre = default)
    {
        var (x, y) = (size.X / 2, size.Y / 2);
        SetOutline([
            centre + new Vector2(-x, -y),
            centre + new Vector2(x, -y),
            centre + new Vector2(x, y),
            centre + new Vector2(-x, y),
        ]);
    }

    private protected override void BuildWorldEdges(EdgeSet edges, in Matrix4x4 toWorld)
    {
        foreach (var ring in _outlineAndHoles)
        {
            if (ring.Length == 0)
                continue;
            edges.ReserveCapacity(ring.Length);
            var last = Vector2.Transform(ring[^1], toWorld);
            foreach (var point in ring)
            {
                var next = Vector2.Transform(point, toWorld);
                edges.Add(last, next);
                last = next;
            }
        }
    }
}
