using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The line behind a character that is out of its land.</summary>
public sealed class TrailView : Visual
{
    const float Width = 46 / ArenaScale.UnitsPerWorldUnit;
    const float CoreWidth = 18 / ArenaScale.UnitsPerWorldUnit;
    const float Alpha = 0.45f;

    readonly List<Vector2> _points = [];
    Bounds _bounds;

    public override Bounds Bounds => _bounds;

    public TrailView() => Material = Line.SeeThrough;

    /// <summary>Takes the line, and the place where the character is now.</summary>
    public void SetLine(IReadOnlyList<Vector2> line, Vector2 head)
    {
        _points.Clear();
        _bounds = Bounds.Empty;
        if (line.Count == 0)
            return;
        for (var i = 0; i < line.Count; i++)
            _points.Add(line[i]);
        if (Vector2.DistanceSquared(head, _points[^1]) > 1e-4f)
            _points.Add(head);
        foreach (var point in _points)
            _bounds = _bounds.With(point);
        _bounds = _bounds.Grown(Width);
    }

    protected override void Draw(DrawList list)
    {
        var points = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_points);
        list.AddLine(points, Width, Tint.WithAlpha(Alpha));
        list.BeginLayer();
        list.AddLine(points, CoreWidth, Tint.Lighter(0.4f).WithAlpha(Alpha));
    }
}
