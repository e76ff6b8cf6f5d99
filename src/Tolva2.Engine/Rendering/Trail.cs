using System.Numerics;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>Shows for a while where its object has been, thinner and fainter the longer ago.</summary>
public sealed class Trail : Visual
{
    const float ShortestStep = 0.05f;

    readonly List<Vector2> _points = [];
    readonly List<float> _times = [];

    public Trail() => Material = Line.SeeThrough;

    /// <summary>How long a place stays visible.</summary>
    public float Seconds { get; set; } = 0.5f;

    public float Width { get; set; } = 0.5f;

    /// <summary>Whether it goes on; what is there fades in any case.</summary>
    public bool Emits { get; set; } = true;

    public int Count => _points.Count;

    public override Bounds Bounds => Bounds.Of(CollectionsMarshal.AsSpan(_points)).Grown(Width);

    public void Clear()
    {
        _points.Clear();
        _times.Clear();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    protected override void OnLateUpdate()
    {
        var old = 0;
        while (old < _times.Count && Clock.Time - _times[old] > Seconds)
            old++;
        _points.RemoveRange(0, old);
        _times.RemoveRange(0, old);
        var place = Position.XY();
        if (Emits && (_points.Count == 0 || Vector2.Distance(_points[^1], place) > ShortestStep))
        {
            _points.Add(place);
            _times.Add(Clock.Time);
        }
    }

    protected internal override void Draw(DrawList list) =>
        list.AddLine(CollectionsMarshal.AsSpan(_points), (0, Width), (Tint.WithAlpha(0), Tint));
}
