using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The line behind a character that is out of its land.</summary>
public sealed class TrailView : Visual
{
    const float Width = 46 / ArenaScale.UnitsPerWorldUnit;
    const float CoreWidth = 18 / ArenaScale.UnitsPerWorldUnit;
    const float RimWidth = 56 / ArenaScale.UnitsPerWorldUnit;

    /// <summary>So pale and so dense that it keeps its colour on everybody's land.</summary>
    const float Paleness = 0.47f;
    const float Alpha = 0.85f;
    const float CoreLight = 0.35f;
    const float BoldPaleness = 0.15f;

    /// <summary>So much of both edges is cut off at a corner.</summary>
    const float CornerShare = 0.25f;

    /// <summary>It begins a little inside the land, so that no gap shows between the two.</summary>
    const float Root = 0.7f;

    const float LeaveSeconds = 0.2f;

    readonly List<Vector2> _points = [];
    Bounds _bounds;

    /// <summary>Up to here the line is drawn for good; its end moves with the character.</summary>
    int _kept;
    int _corners = 1;
    Vector2 _lastCorner;
    Bounds _keptBounds = Bounds.Empty;

    float _presence = 1;
    Tween? _leaving;

    /// <summary>Nearly as strong as the land of its character.</summary>
    public bool IsBold { get; init; }

    /// <summary>The player's own is as strong as the own land, and a white rim parts it from whatever it crosses.</summary>
    public bool IsOwn { get; init; }

    public Pace Pace { get; init; }

    public override Bounds Bounds => _bounds;

    public TrailView() => Material = Line.SeeThrough;

    /// <summary>Takes the line, and the place where the character is now. Corners become round.</summary>
    public void SetLine(IReadOnlyList<Vector2> line, Vector2 head)
    {
        if (!IsLongerNow(line))
            Clear();
        if (line.Count == 0)
            return;
        _points.RemoveRange(_kept, _points.Count - _kept);
        _bounds = _keptBounds;
        if (_kept == 0)
            Add(line[0] - (line[1] - line[0]).NormalizedOrZero() * Root);
        for (; _corners < line.Count - 1; _corners++)
            AddCorner(line[_corners - 1], line[_corners], line[_corners + 1]);
        (_kept, _keptBounds, _lastCorner) = (_points.Count, _bounds, line[_corners - 1]);
        AddCorner(line[^2], line[^1], head);
        if (Vector2.DistanceSquared(head, _points[^1]) > 1e-4f)
            Add(head);
        _bounds = _bounds.Grown(Width);
    }

    /// <summary>What nobody draws any more becomes thin and is gone.</summary>
    public void Leave()
    {
        if (_leaving is null && _points.Count > 0)
            _leaving = Tweens
                .Number(1, 0, LeaveSeconds, presence => _presence = presence)
                .Ease(Ease.InQuad)
                .WithTarget(this)
                .On(Pace)
                .OnComplete(Clear);
    }

    void Clear()
    {
        _leaving?.Kill();
        (_leaving, _presence) = (null, 1);
        _points.Clear();
        (_kept, _corners) = (0, 1);
        _bounds = _keptBounds = Bounds.Empty;
    }

    /// <summary>Whether this is the line that was shown before, with more at its end.</summary>
    bool IsLongerNow(IReadOnlyList<Vector2> line) =>
        _leaving is null && _kept > 0 && line.Count > _corners && line[_corners - 1] == _lastCorner;

    void AddCorner(Vector2 before, Vector2 at, Vector2 after)
    {
        Add(Vector2.Lerp(at, before, CornerShare));
        Add(Vector2.Lerp(at, after, CornerShare));
    }

    void Add(Vector2 point)
    {
        _points.Add(point);
        _bounds = _bounds.With(point);
    }

    protected override void Draw(DrawList list)
    {
        var points = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_points);
        if (IsOwn)
        {
            // Not where it is still inside the land, which has the same colour.
            list.AddLine(points[Math.Min(1, points.Length)..], RimWidth * _presence, Colour.White);
            list.BeginLayer();
        }
        var colour = IsOwn ? Tint : Tint.Lighter(IsBold ? BoldPaleness : Paleness).WithAlpha(Alpha);
        list.AddLine(points, Width * _presence, colour);
        list.BeginLayer();
        list.AddLine(points, CoreWidth * _presence, Colour.White.WithAlpha(CoreLight));
    }
}
