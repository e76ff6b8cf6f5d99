using System.Numerics;

namespace Tolva2.Engine;

/// <summary>A surface with a ring as its outline, and perhaps holes.</summary>
public sealed class OutlineCollider : WallCollider
{
    readonly List<Vector2> _points = [];
    readonly List<int> _ringEnds = [];

    private protected override bool IsFilled => true;

    /// <summary>Takes over the outer ring and then the holes, without a repeated last point.</summary>
    public void SetOutline(params ReadOnlySpan<Vector2[]> rings)
    {
        _points.Clear();
        _ringEnds.Clear();
        foreach (var ring in rings)
        {
            _points.AddRange(ring);
            _ringEnds.Add(_points.Count);
        }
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
        var start = 0;
        foreach (var end in _ringEnds)
        {
            if (end == start)
                continue;
            var last = Vector2.Transform(_points[end - 1], toWorld);
            for (; start < end; start++)
            {
                var next = Vector2.Transform(_points[start], toWorld);
                shape.Add(last, next);
                last = next;
            }
        }
    }
}
