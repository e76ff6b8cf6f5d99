using System.Runtime.InteropServices;
using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// Animates land that was just won: paint floods it from the character's position, and its outer edge jumps up where the flood
/// arrives, and can shine. The border to the land that the owner had before stays where it is, so that both look like one piece
/// at once.
/// </summary>
public sealed class WonLandView : Visual
{
    /// <summary>How long the flood takes to reach the whole area.</summary>
    const float FloodSeconds = 0.15f;

    /// <summary>How long the edge jumps after the flood has reached it.</summary>
    const float JumpSeconds = 0.2f;

    /// <summary>How high the outer edge jumps, in world units.</summary>
    const float MaxHeight = 52 / ArenaScale.CanvasUnitsPerWorldUnit;

    /// <summary>How high a narrow strip jumps, relative to its width.</summary>
    const float HeightOfStrips = 0.3f;

    /// <summary>Exponent that shapes the jump. Below 1, the land rises faster than it sinks.</summary>
    const float Suddenness = 0.6f;

    /// <summary>Length of the outer edge, at each of its ends, on which the jump gets lower. In world units.</summary>
    const float SlopeLength = 2.5f;

    /// <summary>
    /// How far the outlines of the won area and of the whole land can be apart where they are the same edge, in world units. Each
    /// was smoothed by itself.
    /// </summary>
    const float SameEdgeDistance = 0.2f;

    /// <summary>
    /// The same for both ends of such an edge. There, the outline of the won area turns into the land that the owner had before, and a
    /// line along it would end in a hook.
    /// </summary>
    const float SameEdgeDistanceAtEnds = 0.05f;

    const float EdgeWidth = 6 / ArenaScale.CanvasUnitsPerWorldUnit;

    /// <summary>Width of the line that hides the light edge of the land. A thinner one would leave bright dots of it.</summary>
    const float CoverWidth = 14 / ArenaScale.CanvasUnitsPerWorldUnit;

    /// <summary>Width of the outer edge when it shines most.</summary>
    const float ShiningEdgeWidth = 14 / ArenaScale.CanvasUnitsPerWorldUnit;

    readonly List<Vector2> _edgePiece = [];
    Vector2[] _raised = [];

    /// <summary>How much each point of the outline takes part in the jump, from 0 to 1. 0 inside the owner's land.</summary>
    float[] _jumpShares = [];
    bool _hasJumpShares;
    Bounds _bounds;
    float _height;
    Vector2 _floodOrigin;

    /// <summary>Seconds that the flood needs for one world unit.</summary>
    float _floodSecondsPerUnit;

    /// <summary>Seconds since the land was won.</summary>
    float _age;

    /// <summary>How much the outer edge shines now, from 0 to 1.</summary>
    float _shine;

    Tween? _animation;

    /// <summary>The land to which the won area is added, and whose colour and pattern the area has.</summary>
    public required LandView TargetLand { get; init; }

    /// <summary>Whether the outer edge of won land shines. Only that of the player does, so that it stands out.</summary>
    public bool HasShiningEdge { get; set; }

    public TimeSource TimeSource { get; init; }

    public TriangulatedPolygon Polygon { get; private set; } = TriangulatedPolygon.None;

    public override Bounds Bounds => _bounds;

    /// <summary>Starts the animation for the area inside this outline. Stops an animation that is still running.</summary>
    /// <param name="floodOrigin">Point from which paint floods the area: where the character is.</param>
    public void Show(Vector2[] outline, Vector2 floodOrigin)
    {
        (Polygon, _bounds) = (
            new TriangulatedPolygon(OutlineSmoother.Smooth(outline)),
            Bounds.Of(outline).Grown(2 * MaxHeight)
        );
        _height = MathF.Min(MaxHeight, HeightOfStrips * EstimateWidth(outline));
        _raised = new Vector2[Polygon.Outline.Length];
        (_jumpShares, _hasJumpShares) = (new float[Polygon.Outline.Length], false);
        StartFlood(floodOrigin);
    }

    protected override void Draw(DrawList list)
    {
        var ring = Polygon.Outline;
        if (ring.Length < 3)
            return;
        if (!_hasJumpShares)
            CalculateJumpShares();
        for (var i = 0; i < ring.Length; i++)
            _raised[i] = ring[i] + new Vector2(0, GetLift(ring[i]) * _jumpShares[i]);
        // Only where the raised area leaves the ground free, this is visible as its side. The line covers the edge of the land.
        var side = TargetLand.Tint.Darker(0.35f);
        list.AddPolygon(ring, Polygon.Triangles, side);
        DrawOuterEdge(list, ring, side, CoverWidth);
        TargetLand.DrawSurface(
            list,
            _raised,
            Polygon.Triangles,
            TargetLand.TopColour,
            SurfaceTones.FloodedLand
        );
        DrawOuterEdge(
            list,
            _raised,
            TargetLand.Tint.Lighter(0.35f + 0.65f * _shine),
            EdgeWidth + (ShiningEdgeWidth - EdgeWidth) * _shine
        );
    }

    /// <summary>Draws a line along the outline, but not along the border to the land that the owner had before.</summary>
    void DrawOuterEdge(DrawList list, Vector2[] outline, Colour colour, float width)
    {
        for (var start = 0; start < outline.Length; start++)
        {
            var end = start;
            while (end < outline.Length && _jumpShares[end] > 0)
                end++;
            if (end == outline.Length && start == 0)
                list.AddLine(outline, width, colour, isClosed: true);
            else if (end > start + 1)
                DrawPieceOfEdge(list, outline.AsSpan(start..end), colour, width);
            start = end;
        }
        // The outline is closed, so an edge can go on from its last point to the first.
        if (_jumpShares[0] > 0 && _jumpShares[^1] > 0)
            list.AddLine([outline[^1], outline[0]], width, colour);
    }

    void DrawPieceOfEdge(DrawList list, ReadOnlySpan<Vector2> piece, Colour colour, float width)
    {
        _edgePiece.Clear();
        _edgePiece.AddRange(piece);
        // Lines have round ends, which would reach into the land beside the won area.
        _edgePiece[0] = piece[0].MoveTowards(piece[1], width / 2);
        _edgePiece[^1] = piece[^1].MoveTowards(piece[^2], width / 2);
        list.AddLine(CollectionsMarshal.AsSpan(_edgePiece), width, colour);
    }

    /// <summary>Finds the part of the outline that is also an edge of the whole land. Only there, the area jumps up.</summary>
    void CalculateJumpShares()
    {
        _hasJumpShares = true;
        var ring = Polygon.Outline;
        var land = TargetLand.Polygon.Outline;
        for (var i = 0; i < ring.Length; i++)
            _jumpShares[i] =
                land.Length == 0 || MeshUtils.IsNearOutline(ring[i], land, SameEdgeDistance)
                    ? 1
                    : 0;
        // Twice around, because the outline has no first point.
        for (var i = 1; i < 2 * ring.Length; i++)
        {
            LimitSlope(i % ring.Length, (i - 1) % ring.Length);
            LimitSlope(
                (2 * ring.Length - i) % ring.Length,
                (2 * ring.Length - i + 1) % ring.Length
            );
        }

        void LimitSlope(int index, int neighbour) =>
            _jumpShares[index] = IsBehindEnd(index, neighbour)
                ? 0
                : MathF.Min(
                    _jumpShares[index],
                    _jumpShares[neighbour]
                        + Vector2.Distance(ring[index], ring[neighbour]) / SlopeLength
                );

        bool IsBehindEnd(int index, int neighbour) =>
            _jumpShares[index] > 0
            && _jumpShares[neighbour] == 0
            && !MeshUtils.IsNearOutline(ring[index], land, SameEdgeDistanceAtEnds);
    }

    /// <summary>Returns the width that a strip with the same area and the same length of its outline has.</summary>
    static float EstimateWidth(Vector2[] outline)
    {
        var length = 0f;
        for (var i = 0; i < outline.Length; i++)
            length += Vector2.Distance(outline[i], outline[(i + 1) % outline.Length]);
        return 2 * MathUtils.GetPolygonSurface(outline) / length;
    }

    void Animate(float seconds, Action<float> update)
    {
        _animation?.Kill();
        Enabled = true;
        _animation = Tweens
            .FromTo(0, 1, seconds, update)
            .Ease(Ease.Linear)
            .WithTarget(this)
            .On(TimeSource)
            .OnComplete(() => Enabled = false);
    }

    void StartFlood(Vector2 origin)
    {
        var reach = 0f;
        foreach (var point in Polygon.Outline)
            reach = MathF.Max(reach, Vector2.Distance(point, origin));
        (_floodOrigin, _floodSecondsPerUnit) = (origin, FloodSeconds / MathF.Max(reach, 0.01f));
        MaterialOverrides.Set(SurfaceTones.FloodOrigin, origin);
        MaterialOverrides.Set(SurfaceTones.Evenness, TargetLand.BelongsToRival ? 1 : 0);
        UpdateFlood(0);
        Animate(FloodSeconds + JumpSeconds, fraction =>
            UpdateFlood(fraction * (FloodSeconds + JumpSeconds))
        );

        void UpdateFlood(float age)
        {
            _age = age;
            var remaining = 1 - age / (FloodSeconds + JumpSeconds);
            _shine = HasShiningEdge ? remaining : 0;
            MaterialOverrides.Set(SurfaceTones.FloodRadius, age / _floodSecondsPerUnit);
        }
    }

    /// <summary>Returns how high the outer edge is at this point now. It jumps when the flood arrives there.</summary>
    float GetLift(Vector2 point)
    {
        var age = _age - Vector2.Distance(point, _floodOrigin) * _floodSecondsPerUnit;
        var fraction = Math.Clamp(age / JumpSeconds, 0, 1);
        return _height * MathF.Sin(MathF.PI * MathF.Pow(fraction, Suddenness));
    }
}
