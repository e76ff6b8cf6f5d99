using System.Runtime.InteropServices;
using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Draws the trail behind a character that has left its land.</summary>
public sealed class TrailView : Visual
{
    const float Width = 46 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float RimWidth = 60 / ArenaScale.CanvasUnitsPerWorldUnit;

    /// <summary>Width of the player's trail with the dark edge around its white rim, which stands out from pale ground.</summary>
    const float RimEdgeWidth = 68 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float GlowWidth = 92 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float GlowOpacity = 0.45f;

    /// <summary>How far the shadow of the player's trail reaches down, in world units.</summary>
    const float ShadowLength = 15 / ArenaScale.CanvasUnitsPerWorldUnit;

    /// <summary>Number of lines that make up the shadow. Each one is a little lower, so that the shadow fades out.</summary>
    const int ShadowLayers = 3;

    static readonly Colour Shadow = Palette.Ink.WithAlpha(0.08f);

    /// <summary>
    /// How much white is mixed into the colour of a rival's trail, from 0 to 1. Narrow land has the full colour, so players see at
    /// once what they can cut.
    /// </summary>
    const float Paleness = 0.68f;

    /// <summary>
    /// Width and darkness of the edges of a rival's trail. They are the same on both sides, while land has a thick one below.
    /// </summary>
    const float EdgeWidth = 6 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float EdgeDarkness = 0.28f;

    /// <summary>How much white is mixed into the stripes on a rival's trail, which show its colour, from 0 to 1.</summary>
    const float StripePaleness = 0.1f;

    /// <summary>Opacity of white arrows while the player's own trail flashes, and of stripes on a trail with the full colour.</summary>
    const float MarkAlpha = 0.6f;

    /// <summary>Darkness of the arrows on the player's own trail, and of the outer edge of its white rim.</summary>
    const float OwnEdgeDarkness = 0.38f;

    /// <summary>How much white is mixed into the player's own trail, so that it never looks like a strip of land.</summary>
    const float OwnPaleness = 0.25f;

    /// <summary>Distances between two arrows and between two stripes on a trail, and how fast they move, in world units.</summary>
    const float ArrowDistance = 1.6f;
    const float StripeDistance = 1.2f;
    const float MarkSpeed = 2.4f;

    /// <summary>
    /// Distance on which arrows and stripes grow to their full size behind the start of the trail, in world units. None is cut off
    /// there.
    /// </summary>
    const float MarkGrowDistance = 1;

    /// <summary>Distance from the middle of an arrow or stripe to its outermost corner, in world units.</summary>
    const float MarkRadius = 0.54f;

    /// <summary>An arrow that points to the right, in world units, and the triangles that it consists of.</summary>
    static readonly Vector2[] Arrow =
    [
        new(0.02f, 0.3f),
        new(0.32f, 0),
        new(0.02f, -0.3f),
        new(-0.28f, -0.3f),
        new(0.02f, 0),
        new(-0.28f, 0.3f),
    ];
    static readonly int[] ArrowTriangles = [0, 1, 4, 0, 4, 5, 1, 2, 4, 2, 3, 4];

    /// <summary>
    /// A slanted stripe across a rival's trail. It reaches from edge to edge, which nothing on narrow land or on the paths of the
    /// ground does.
    /// </summary>
    static readonly Vector2[] Stripe =
    [
        new(-0.4f, -0.36f),
        new(0.08f, -0.36f),
        new(0.4f, 0.36f),
        new(-0.08f, 0.36f),
    ];
    static readonly int[] StripeTriangles = [0, 2, 1, 0, 3, 2];

    /// <summary>Fraction of each line segment that is cut off at a corner, to make the corner round.</summary>
    const float CornerCutFraction = 0.25f;

    /// <summary>How far the trail reaches back below the character's land, so that no gap shows between them.</summary>
    const float Root = 0.7f;

    /// <summary>The same if the character leaves almost along the edge of its land.</summary>
    const float MaxRoot = 3;

    /// <summary>Difference between the lengths that are tried from <see cref="Root"/> to <see cref="MaxRoot"/>.</summary>
    const float RootStep = 0.1f;

    /// <summary>How far from its start the character's land can cover the trail, in world units.</summary>
    const float CoveredRadius = 4;

    const float ShrinkSeconds = 0.2f;

    /// <summary>How wide a trail swells when the player has killed its owner, relative to its usual width.</summary>
    const float SwollenPresence = 1.5f;
    const float BurstSeconds = 0.3f;

    readonly List<Vector2> _points = [];

    /// <summary>The points of the shadow, which only the player's own trail has.</summary>
    readonly List<Vector2> _shadowPoints = [];
    Bounds _bounds;

    /// <summary>Number of points at the start of the trail that no longer change. Later ones move with the character.</summary>
    int _finalPointCount;
    int _nextCornerIndex = 1;
    Vector2 _lastCorner;
    Bounds _finalBounds = Bounds.Empty;

    /// <summary>The part of the character's land that covers the start of the trail, and what it was made from.</summary>
    TriangulatedPolygon _landOverStart = TriangulatedPolygon.None;
    (TriangulatedPolygon? Land, Vector2 Start) _landOverStartSource;

    float _presence = 1;

    /// <summary>Opacity of the red trail after it was cut, up to 1, or null if the trail has its usual colour.</summary>
    float? _flashOpacity;

    /// <summary>The animation at the end of the trail, or null while the trail can still grow.</summary>
    Tween? _vanishing;

    /// <summary>Whether a rival's trail has the full colour of its character, instead of a paler one.</summary>
    public bool HasSaturatedColour { get; init; }

    /// <summary>Whether this is the player's own trail. It has a white rim, and arrows that move towards the player.</summary>
    public bool BelongsToLocalPlayer { get; init; }

    /// <summary>The character's land, from below which the trail comes out, or null if it has none.</summary>
    public LandView? Land { get; set; }

    /// <summary>Whether the trail glows, because a shield protects its character.</summary>
    public bool IsShielded { get; set; }

    public TimeSource TimeSource { get; init; }

    public override Bounds Bounds => _bounds;

    public TrailView() => Material = Line.TransparentMaterial;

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
            Add(FindRoot(line[0], (line[1] - line[0]).NormalizedOrZero()));
        for (; _nextCornerIndex < line.Count - 1; _nextCornerIndex++)
            AddRoundedCorner(
                line[_nextCornerIndex - 1],
                line[_nextCornerIndex],
                line[_nextCornerIndex + 1]
            );
        (_finalPointCount, _finalBounds, _lastCorner) = (
            _points.Count,
            _bounds,
            line[_nextCornerIndex - 1]
        );
        AddRoundedCorner(line[^2], line[^1], characterPosition);
        if (Vector2.DistanceSquared(characterPosition, _points[^1]) > 1e-4f)
            Add(characterPosition);
        _bounds = _bounds.Grown(Width);
    }

    /// <summary>Makes the trail thinner until it is gone, for example when its character dies.</summary>
    public void ShrinkAndClear()
    {
        if (_vanishing is null && _points.Count > 0)
            StartShrinking();
    }

    /// <summary>Makes the trail thick before it vanishes, because the player has killed its owner.</summary>
    public void BurstAndClear()
    {
        if (_vanishing is null && _points.Count > 0)
            _vanishing = AnimatePresence(SwollenPresence, BurstSeconds);
    }

    /// <summary>
    /// Lets the trail flash in red before it vanishes. This shows players why they died if the trail was cut far away.
    /// </summary>
    public void FlashAndClear()
    {
        if (_vanishing is null && _points.Count > 0)
            _vanishing = Tweens
                .FromTo(0, 1, DeathFlash.Seconds, fraction =>
                    _flashOpacity = DeathFlash.GetStrength(fraction)
                )
                .Ease(Ease.Linear)
                .WithTarget(this)
                .On(TimeSource)
                .OnComplete(StartShrinking);
    }

    void StartShrinking() => _vanishing = AnimatePresence(1, ShrinkSeconds);

    /// <summary>Lets the width of the trail shrink from the given fraction to nothing.</summary>
    Tween AnimatePresence(float start, float seconds) =>
        Tweens
            .FromTo(start, 0, seconds, presence => _presence = presence)
            .Ease(Ease.InQuad)
            .WithTarget(this)
            .On(TimeSource)
            .OnComplete(Clear);

    void Clear()
    {
        _vanishing?.Kill();
        (_vanishing, _presence, _flashOpacity) = (null, 1, null);
        _points.Clear();
        (_finalPointCount, _nextCornerIndex) = (0, 1);
        _bounds = _finalBounds = Bounds.Empty;
    }

    /// <summary>
    /// Returns the first point of the trail, which lies below the character's land. It lies deeper if the character runs almost along
    /// the edge of the land, so that the land covers both corners of the trail.
    /// </summary>
    /// <param name="exit">Where the character has left the land.</param>
    Vector2 FindRoot(Vector2 exit, Vector2 direction)
    {
        if (Land.AliveOrNull()?.Polygon.Outline is { Length: > 2 } land)
            for (var length = Root; length < MaxRoot; length += RootStep)
            {
                var root = exit - direction * length;
                if (
                    MeshUtils.IsPointInside(root, land)
                    && !MeshUtils.IsNearOutline(root, land, RimEdgeWidth / 2)
                )
                    return root;
            }
        return exit - direction * Root;
    }

    /// <summary>Whether the line only adds points to the trail that is shown now. If not, the trail is built anew.</summary>
    bool ContinuesShownLine(IReadOnlyList<Vector2> line) =>
        _vanishing is null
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
        UpdateLandOverStart();
        var points = CollectionsMarshal.AsSpan(_points);
        var opacity = _flashOpacity ?? 1;
        if (IsShielded)
            AddLayer(list, points, GlowWidth, Palette.ShieldGlow.WithAlpha(GlowOpacity));
        if (BelongsToLocalPlayer)
        {
            DrawShadow(list, points);
            if (_flashOpacity is null)
                AddLayer(list, points, RimEdgeWidth, Tint.Darker(OwnEdgeDarkness));
            AddLayer(list, points, RimWidth, Colour.White.WithAlpha(opacity));
        }
        else
            AddLayer(list, points, Width, Tint.Darker(EdgeDarkness));
        var colour =
            _flashOpacity is not null ? Palette.Danger.WithAlpha(opacity)
            : BelongsToLocalPlayer ? Tint.Lighter(OwnPaleness)
            : HasSaturatedColour ? Tint
            : Tint.Lighter(Paleness);
        AddLayer(list, points, BelongsToLocalPlayer ? Width : Width - 2 * EdgeWidth, colour);
        DrawMarks(
            list,
            points,
            _flashOpacity is not null || (HasSaturatedColour && !BelongsToLocalPlayer)
                    ? Colour.White.WithAlpha(MarkAlpha * opacity)
                : BelongsToLocalPlayer ? Tint.Darker(OwnEdgeDarkness)
                : Tint.Lighter(StripePaleness)
        );
    }

    /// <summary>Draws a line over everything that was drawn before, but not over the land at the start of the trail.</summary>
    void AddLayer(DrawList list, ReadOnlySpan<Vector2> points, float width, Colour colour)
    {
        HideStartOfNextLayer(list);
        list.AddLine(points, width * _presence, colour);
        list.AllowOverlapWithPrevious();
    }

    /// <summary>
    /// Fills the land at the start of the trail with an invisible colour. The material draws each pixel only once, so the next layer
    /// leaves out that land.
    /// </summary>
    void HideStartOfNextLayer(DrawList list) =>
        list.AddPolygon(_landOverStart.Outline, _landOverStart.Triangles, Colour.Clear);

    void UpdateLandOverStart()
    {
        // The land of a dead character may be gone before its trail, whose start would then lie over that land.
        if (_vanishing is not null)
            return;
        var (land, start) = (Land.AliveOrNull()?.Polygon, _points[0]);
        var (landBefore, startBefore) = _landOverStartSource;
        if (land == landBefore && start == startBefore)
            return;
        _landOverStartSource = (land, start);
        if (land is null)
        {
            _landOverStart = TriangulatedPolygon.None;
            return;
        }
        // Land that is painted later does not cover the trail, because others can still cut the trail there.
        var coverable =
            landBefore is not null && start == startBefore
                ? _landOverStart.Outline
                : Circles.MakeOutline(start, CoveredRadius);
        _landOverStart = new(TolvaClipper.Intersection(land.Outline, coverable));
    }

    /// <summary>Draws arrows on the player's own trail, or stripes on a rival's. They move towards the character.</summary>
    void DrawMarks(DrawList list, ReadOnlySpan<Vector2> points, Colour colour)
    {
        var (shape, triangles) = BelongsToLocalPlayer
            ? (Arrow, ArrowTriangles)
            : (Stripe, StripeTriangles);
        Span<Vector2> mark = stackalloc Vector2[shape.Length];
        var markDistance = BelongsToLocalPlayer ? ArrowDistance : StripeDistance;
        var next = Clock.GetTime(TimeSource) * MarkSpeed % markDistance;
        var distanceFromStart = next;
        HideStartOfNextLayer(list);
        for (var i = 1; i < points.Length; i++)
        {
            var length = Vector2.Distance(points[i - 1], points[i]);
            var direction = (points[i] - points[i - 1]).NormalizedOrZero();
            for (; next < length; next += markDistance, distanceFromStart += markDistance)
            {
                var position = points[i - 1] + direction * next;
                var size =
                    Math.Clamp((distanceFromStart - Root) / MarkGrowDistance, 0, 1) * _presence;
                if (distanceFromStart < CoveredRadius)
                    size = MathF.Min(size, GetMaxMarkSize(position));
                for (var corner = 0; corner < mark.Length; corner++)
                    mark[corner] =
                        position
                        + direction * shape[corner].X * size
                        + new Vector2(-direction.Y, direction.X) * shape[corner].Y * size;
                list.AddPolygon(mark, triangles, colour);
            }
            next -= length;
        }
    }

    /// <summary>Returns the size up to which the land does not cut off an arrow or stripe at this place, from 0 to 1.</summary>
    float GetMaxMarkSize(Vector2 position)
    {
        var land = _landOverStart.Outline;
        if (land.Length == 0)
            return 1;
        return MeshUtils.IsPointInside(position, land)
            ? 0
            : MathF.Min(MeshUtils.GetDistanceToOutline(position, land) / MarkRadius, 1);
    }

    void DrawShadow(DrawList list, ReadOnlySpan<Vector2> line)
    {
        for (var layer = 1; layer <= ShadowLayers; layer++)
        {
            var offset = new Vector2(0, -ShadowLength * layer / ShadowLayers);
            _shadowPoints.Clear();
            foreach (var point in line)
                _shadowPoints.Add(point + offset);
            AddLayer(list, CollectionsMarshal.AsSpan(_shadowPoints), RimWidth, Shadow);
        }
    }
}
