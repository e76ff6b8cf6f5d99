using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The line behind a character that is out of its land.</summary>
public sealed class TrailView : Visual
{
    const float Width = 46 / ArenaScale.UnitsPerWorldUnit;
    const float CoreWidth = 18 / ArenaScale.UnitsPerWorldUnit;
    const float Alpha = 0.45f;

    /// <summary>So much of both edges is cut off at a corner.</summary>
    const float CornerShare = 0.25f;

    readonly List<Vector2> _points = [];
    Bounds _bounds;

    public override Bounds Bounds => _bounds;

    public TrailView() => Material = Line.SeeThrough;

    /// <summary>Takes the line, and the place where the character is now. Corners become round.</summary>
    public void SetLine(IReadOnlyList<Vector2> line, Vector2 head)
    {
        _points.Clear();
        _bounds = Bounds.Empty;
        if (line.Count == 0)
            return;
        Add(line[0]);
        for (var i = 1; i < line.Count; i++)
        {
            var (before, at) = (line[i - 1], line[i]);
            var after = i + 1 < line.Count ? line[i + 1] : head;
            Add(Vector2.Lerp(at, before, CornerShare));
            Add(Vector2.Lerp(at, after, CornerShare));
        }
        if (Vector2.DistanceSquared(head, _points[^1]) > 1e-4f)
            Add(head);
        _bounds = _bounds.Grown(Width);
    }

    void Add(Vector2 point)
    {
        _points.Add(point);
        _bounds = _bounds.With(point);
    }

    protected override void Draw(DrawList list)
    {
        var points = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_points);
        list.AddLine(points, Width, Tint.WithAlpha(Alpha));
        list.BeginLayer();
        list.AddLine(points, CoreWidth, Tint.Lighter(0.4f).WithAlpha(Alpha));
    }
}
