using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>A line through points in the world. Points can be added in every frame.</summary>
public sealed class Line : Visual
{
    /// <summary>Material for transparent lines. Where a line crosses itself, it is as transparent as elsewhere.</summary>
    public static readonly Material TransparentMaterial = new() { DrawsEachPixelOnce = true };

    readonly List<Vector2> _points = [];
    Bounds _bounds = Bounds.Empty;

    public Line() => Material = TransparentMaterial;

    public float Width { get; set; } = 1;

    public bool IsClosed { get; set; }

    public override Bounds Bounds => _bounds.Grown(Width);

    public void Add(Vector2 point)
    {
        _points.Add(point);
        _bounds = _bounds.With(point);
    }

    public void Set(ReadOnlySpan<Vector2> points)
    {
        Clear();
        _points.AddRange(points);
        _bounds = Bounds.Of(points);
    }

    public void Clear()
    {
        _points.Clear();
        _bounds = Bounds.Empty;
    }

    protected internal override void Draw(DrawList list) =>
        list.AddLine(CollectionsMarshal.AsSpan(_points), Width, Tint, IsClosed);
}
