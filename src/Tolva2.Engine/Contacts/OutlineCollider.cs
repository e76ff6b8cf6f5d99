using System.Numerics;

namespace Tolva2.Engine;

/// <summary>A surface with a ring as its outline, and perhaps holes.</summary>
public sealed class OutlineCollider : WallCollider
{
    Vector2[][] _rings = [];

    private protected override bool IsFilled => true;

    /// <summary>Takes over the outer ring and then the holes, without a repeated last point.</summary>
    public void SetOutline(params ReadOnlySpan<Vector2[]> rings)
    {
        if (_rings.Length != rings.Length)
            _rings = new Vector2[rings.Length][];
        rings.CopyTo(_rings);
        Reshape();
    }

    /// <summary>An upright rectangle, its centre seen from the object.</summary>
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

    private protected override void Place(EdgeSet shape, in Matrix4x4 toWorld)
    {
        foreach (var ring in _rings)
        {
            if (ring.Length == 0)
                continue;
            shape.MakeRoom(ring.Length);
            var last = Vector2.Transform(ring[^1], toWorld);
            foreach (var point in ring)
            {
                var next = Vector2.Transform(point, toWorld);
                shape.Add(last, next);
                last = next;
            }
        }
    }
}
