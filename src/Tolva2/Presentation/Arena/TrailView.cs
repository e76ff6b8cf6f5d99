using System.Runtime.InteropServices;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Draws the trail behind a character that has left its land.</summary>
public sealed class TrailView : Visual
{
    const float Width = 46 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float RimWidth = 60 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float EdgeWidth = 6 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float EdgeDarkness = 0.35f;

    /// <summary>How much white is mixed into the colour of a rival's trail, so that it does not look like narrow land.</summary>
    const float Paleness = 0.5f;

    /// <summary>Fraction of each line segment that is cut off at a corner, to make the corner round.</summary>
    const float CornerCutFraction = 0.25f;

    /// <summary>How far the trail reaches back into the character's land, so that no gap shows between them.</summary>
    const float Root = 0.7f;

    const float ShrinkSeconds = 0.2f;

    /// <summary>How long the trail of the player stays visible in red after somebody has cut it.</summary>
    const float CutTrailSeconds = 0.9f;

    readonly List<Vector2> _points = [];
    Bounds _bounds;

    /// <summary>Number of points at the start of the trail that no longer change. Later ones move with the character.</summary>
    int _finalPointCount;
    int _nextCornerIndex = 1;
    Vector2 _lastCorner;
    Bounds _finalBounds = Bounds.Empty;

    float _presence = 1;
    bool _isCut;
    Tween? _shrinking;

    /// <summary>Whether a rival's trail has the full colour of its character, instead of a paler one.</summary>
    public bool HasSaturatedColour { get; init; }

    /// <summary>Whether this is the player's own trail. It has the full colour of the player's land, and a white rim.</summary>
    public bool BelongsToLocalPlayer { get; init; }

    /// <summary>Whether the edge of the trail glows, because a shield protects its character.</summary>
    public bool IsShielded { get; set; }

    /// <summary>Colour of the land out of which the trail grows, or null if the trail has the same colour.</summary>
    public Colour? LandColour { get; set; }

    public override Bounds Bounds => _bounds;

    /// <summary>
    /// Shows the trail along the given points and on to the character, with round corners. Call this in each frame.
    /// </summary>
    public void SetLine(IReadOnlyList<Vector2> line, Vector2 characterPosition)
    {
        if (!ContinuesShownLine(line))
            Clear();
        if (line.Count == 0)
            return;
        _points.RemoveRange(_finalPointCount, _points.Count - _finalPointCount);
        _bounds = _finalBounds;
        if (_finalPointCount == 0)
            Add(line[0] - (line[1] - line[0]).NormalizedOrZero() * Root);
        for (; _nextCornerIndex < line.Count - 1; _nextCornerIndex++)
            AddRoundedCorner(
                line[_nextCornerIndex - 1],
                line[_nextCornerIndex],
                line[_nextCornerIndex + 1]
            );
        _finalPointCount = _points.Count;
        _finalBounds = _bounds;
        _lastCorner = line[_nextCornerIndex - 1];
        AddRoundedCorner(line[^2], line[^1], characterPosition);
        if (Vector2.DistanceSquared(characterPosition, _points[^1]) > 1e-4f)
            Add(characterPosition);
        _bounds = _bounds.Grown(Width);
    }

    /// <summary>Makes the trail thinner until it is gone, for example when its character dies.</summary>
    /// <param name="isCut">
    /// Whether the trail turns red and vanishes slowly. This shows players why they died if the cut was far away.
    /// </param>
    public void ShrinkAndClear(bool isCut = false)
    {
        if (_shrinking is not null || _points.Count == 0)
            return;
        _isCut = isCut;
        _shrinking = Tweens
            .FromTo(1, 0, isCut ? CutTrailSeconds : ShrinkSeconds, presence => _presence = presence)
            .Ease(Ease.InQuad)
            .WithTarget(this)
            .On(TimeSource.Unscaled)
            .OnComplete(Clear);
    }

    void Clear()
    {
        _shrinking?.Kill();
        _shrinking = null;
        _presence = 1;
        _isCut = false;
        _points.Clear();
        (_finalPointCount, _nextCornerIndex) = (0, 1);
        _bounds = _finalBounds = Bounds.Empty;
    }

    /// <summary>Whether the line only adds points to the trail that is shown now. If not, the trail is built anew.</summary>
    bool ContinuesShownLine(IReadOnlyList<Vector2> line) =>
        _shrinking is null
        && _finalPointCount > 0
        && line.Count > _nextCornerIndex
        && line[_nextCornerIndex - 1] == _lastCorner;

    void AddRoundedCorner(Vector2 previous, Vector2 corner, Vector2 next)
    {
        Add(Vector2.Lerp(corner, previous, CornerCutFraction));
        Add(Vector2.Lerp(corner, next, CornerCutFraction));
    }

    void Add(Vector2 point)
    {
        _points.Add(point);
        _bounds = _bounds.With(point);
    }

    protected override void Draw(DrawList list)
    {
        if (_points.Count == 0)
            return;
        DrawLayer(
            list,
            (BelongsToLocalPlayer ? RimWidth : Width) + 2 * EdgeWidth,
            IsShielded ? Palette.ShieldGlow : Tint.Darker(EdgeDarkness)
        );
        if (BelongsToLocalPlayer)
            DrawLayer(list, RimWidth, Colour.White);
        DrawLayer(
            list,
            Width,
            _isCut ? Palette.Danger
                : BelongsToLocalPlayer || HasSaturatedColour ? Tint
                : Tint.Lighter(Paleness)
        );
    }

    /// <summary>Draws the whole trail in one colour. Its root has the colour of the land, so that it grows out of the land.</summary>
    void DrawLayer(DrawList list, float width, Colour colour)
    {
        var points = CollectionsMarshal.AsSpan(_points);
        width *= _presence;
        list.AddLine(points, width, colour);
        list.AddLine(points[..2], (width, width), (LandColour ?? Tint, colour));
    }
}
