using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// Animates land that was just won: it flashes, its outer edge jumps up and sinks back, and a wave can run away from it over
/// the ground. The border to the land that the owner had before stays where it is, so that both look like one piece at once.
/// </summary>
public sealed class WonLandView : Visual
{
    const float Seconds = 0.55f;
    const float FlashBrightness = 0.45f;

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

    const float EdgeWidth = 5 / ArenaScale.CanvasUnitsPerWorldUnit;

    /// <summary>How far the wave around land that jumps as high as possible gets, in world units.</summary>
    const float MaxWaveDistance = 5;
    const float MaxWaveWidth = 1.4f;

    Vector2[] _raised = [];

    /// <summary>How much each point of the outline takes part in the jump, from 0 to 1. 0 inside the owner's land.</summary>
    float[] _jumpShares = [];
    bool _hasJumpShares;
    Bounds _bounds;
    float _height;
    float _lift;

    /// <summary>How far the wave has got, from 0 to 1. At 1, it is gone.</summary>
    float _waveProgress = 1;

    /// <summary>Colour that is mixed into the won area, and how much of it, from 0 to 1.</summary>
    (Colour Colour, float Share) _flash;
    Tween? _animation;

    /// <summary>The land to which the won area is added, and whose colour and pattern the area has.</summary>
    public required LandView TargetLand { get; init; }

    /// <summary>Whether a wave runs away from won land. Only the player's own land has one, so that it stands out.</summary>
    public bool HasWave { get; set; }

    public TimeSource TimeSource { get; init; }

    public TriangulatedPolygon Polygon { get; private set; } = TriangulatedPolygon.None;

    public override Bounds Bounds => _bounds;

    /// <summary>Starts the animation for the area inside this outline. Stops an animation that is still running.</summary>
    public void Show(Vector2[] outline)
    {
        (Polygon, _bounds) = (
            new TriangulatedPolygon(OutlineSmoother.Smooth(outline)),
            Bounds.Of(outline).Grown(2 * MaxHeight + MaxWaveDistance)
        );
        _height = MathF.Min(MaxHeight, HeightOfStrips * EstimateWidth(outline));
        _raised = new Vector2[Polygon.Outline.Length];
        (_jumpShares, _hasJumpShares) = (new float[Polygon.Outline.Length], false);
        RenderQueue = ArenaRenderQueues.TakenLand;
        Animate(Seconds, UpdateJump);
    }

    /// <summary>
    /// Lets the won area flash in red, because it has closed around the player and killed them. If they died elsewhere on this
    /// land, all of it flashes.
    /// </summary>
    public void ShowAsDeadly(Vector2 victimPosition, Vector2[] wholeLand)
    {
        if (!MeshUtils.IsPointInside(victimPosition, Polygon.Outline))
            Show(wholeLand);
        (_lift, _waveProgress) = (0, 1);
        // Above the haze that darkens everything else when the player dies.
        RenderQueue = ArenaRenderQueues.MarkedArea;
        Animate(DeathFlash.Seconds, fraction =>
            _flash = (Colour.White.Mix(Palette.Danger, DeathFlash.GetStrength(fraction)), 0.85f)
        );
    }

    protected override void Draw(DrawList list)
    {
        var ring = Polygon.Outline;
        if (ring.Length < 3)
            return;
        if (!_hasJumpShares)
            CalculateJumpShares();
        for (var i = 0; i < ring.Length; i++)
            _raised[i] = ring[i] + new Vector2(0, _lift * _jumpShares[i]);
        DrawWave(list);
        // Only where the raised area leaves the ground free, this is visible as its side.
        list.AddPolygon(ring, Polygon.Triangles, TargetLand.Tint.Darker(0.35f));
        TargetLand.DrawSurface(
            list,
            _raised,
            Polygon.Triangles,
            TargetLand.Tint.Mix(_flash.Colour, _flash.Share)
        );
        DrawOuterEdge(list);
    }

    void DrawWave(DrawList list)
    {
        if (!HasWave || _waveProgress >= 1)
            return;
        var distance = _height / MaxHeight * MaxWaveDistance * _waveProgress;
        var width = MaxWaveWidth * (1 - _waveProgress);
        list.SetMaterial(Line.TransparentMaterial);
        // The material draws each pixel only once. So the invisible line leaves only the outer rim of the next one.
        list.AddLine(Polygon.Outline, 2 * distance, Colour.Clear, isClosed: true);
        list.AddLine(
            Polygon.Outline,
            2 * (distance + width),
            TargetLand.Tint.Lighter(0.25f).WithAlpha(1 - _waveProgress),
            isClosed: true
        );
        list.SetMaterial(Material);
    }

    /// <summary>Draws the light line along the edge, but not along the border to the land that the owner had before.</summary>
    void DrawOuterEdge(DrawList list)
    {
        var colour = TargetLand.Tint.Lighter(0.35f + 0.65f * _flash.Share);
        for (var start = 0; start < _raised.Length; start++)
        {
            var end = start;
            while (end < _raised.Length && _jumpShares[end] > 0)
                end++;
            if (end == _raised.Length && start == 0)
                list.AddLine(_raised, EdgeWidth, colour, isClosed: true);
            else if (end > start)
                list.AddLine(_raised.AsSpan(start..end), EdgeWidth, colour);
            start = end;
        }
    }

    /// <summary>Finds the part of the outline that is also an edge of the whole land. Only there, the area jumps up.</summary>
    void CalculateJumpShares()
    {
        _hasJumpShares = true;
        var ring = Polygon.Outline;
        var land = TargetLand.Polygon.Outline;
        for (var i = 0; i < ring.Length; i++)
            _jumpShares[i] = IsOnEdge(ring[i], land) ? 1 : 0;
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
            _jumpShares[index] = MathF.Min(
                _jumpShares[index],
                _jumpShares[neighbour]
                    + Vector2.Distance(ring[index], ring[neighbour]) / SlopeLength
            );
    }

    /// <summary>Returns the width that a strip with the same area and the same length of its outline has.</summary>
    static float EstimateWidth(Vector2[] outline)
    {
        var length = 0f;
        for (var i = 0; i < outline.Length; i++)
            length += Vector2.Distance(outline[i], outline[(i + 1) % outline.Length]);
        return 2 * MathUtils.GetPolygonSurface(outline) / length;
    }

    static bool IsOnEdge(Vector2 point, ReadOnlySpan<Vector2> outline)
    {
        if (outline.IsEmpty)
            return true;
        var from = outline[^1] - point;
        foreach (var corner in outline)
        {
            var to = corner - point;
            var edge = to - from;
            var fraction = Math.Clamp(-Vector2.Dot(from, edge) / edge.LengthSquared(), 0, 1);
            if ((from + edge * fraction).LengthSquared() < SameEdgeDistance * SameEdgeDistance)
                return true;
            from = to;
        }
        return false;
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

    void UpdateJump(float fraction)
    {
        _waveProgress = 1 - (1 - fraction) * (1 - fraction);
        _lift = _height * MathF.Sin(MathF.PI * MathF.Pow(fraction, Suddenness));
        _flash = (Colour.White, FlashBrightness * (1 - fraction) * (1 - fraction));
    }
}
