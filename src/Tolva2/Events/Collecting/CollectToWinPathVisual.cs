using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>Draws the path from goal to goal, and the trail of the player on it.</summary>
sealed class CollectToWinPathVisual : Visual
{
    const float PathWidth = 76;
    const float TrailWidth = 46;
    const float EdgeWidth = 7;
    const float CoreWidth = 40;

    Vector2[] _path = [];
    Vector2[] _pointsOnCanvas = [];

    /// <summary>Part of the path that the player has covered, from 0 to 1.</summary>
    public float Progress { get; set; }

    public Colour PathColour { get; set; }

    public Colour TrailColour { get; set; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), 1);

    /// <summary>Where the player stands, relative to the middle of the island.</summary>
    public Vector2 PlayerPosition => GetPosition(Progress);

    /// <summary>Sets the points of the path, relative to the middle of the island.</summary>
    public void SetPath(Vector2[] path)
    {
        _path = path;
        _pointsOnCanvas = new Vector2[path.Length + 1];
    }

    protected override void Draw(DrawList list)
    {
        var scale = Object.WorldScale.X;
        list.SetMaterial(null);
        var path = PlaceOnCanvas(1);
        list.AddLine(path, (PathWidth + 2 * EdgeWidth) * scale, PathColour.Darker(0.3f));
        list.AddLine(path, PathWidth * scale, PathColour);
        list.AddLine(path, CoreWidth * scale, PathColour.Lighter(0.3f));
        if (Progress <= 0)
            return;
        var trail = PlaceOnCanvas(Progress);
        list.AddLine(trail, (TrailWidth + EdgeWidth) * scale, TrailColour.Darker(0.25f));
        list.AddLine(trail, TrailWidth * scale, TrailColour);
    }

    /// <summary>Returns the canvas positions of the path's points, from its start to this progress.</summary>
    ReadOnlySpan<Vector2> PlaceOnCanvas(float progress)
    {
        var count = (int)MathF.Ceiling(Math.Clamp(progress, 0, 1) * (_path.Length - 1));
        for (var i = 0; i < count; i++)
            _pointsOnCanvas[i] = ToCanvas(_path[i]);
        _pointsOnCanvas[count] = ToCanvas(GetPosition(progress));
        return _pointsOnCanvas.AsSpan(0, count + 1);
    }

    Vector2 ToCanvas(Vector2 point) => Position.XY() + point * Object.WorldScale.X;

    Vector2 GetPosition(float progress)
    {
        var index = Math.Clamp(progress, 0, 1) * (_path.Length - 1);
        var next = Math.Min((int)index + 1, _path.Length - 1);
        return Vector2.Lerp(_path[(int)index], _path[next], index - (int)index);
    }
}
