using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Animates land that was just won: it jumps up with a white flash, then sinks into the land of its owner.</summary>
public sealed class WonLandView : Visual
{
    const float Seconds = 0.35f;
    const float FlashBrightness = 0.9f;

    /// <summary>How high the land jumps, in world units.</summary>
    const float Height = 30 / ArenaScale.CanvasUnitsPerWorldUnit;

    /// <summary>Exponent that shapes the jump. Below 1, the land rises faster than it sinks.</summary>
    const float Suddenness = 0.6f;

    static readonly Colour Shade = Palette.Ink.WithAlpha(0.3f);

    Vector2[] _raised = [];
    Bounds _bounds;
    float _lift;
    float _light;
    Tween? _rising;

    /// <summary>The land to which the won area is added, and whose colour and pattern the area has.</summary>
    public required LandView TargetLand { get; init; }

    public TimeSource TimeSource { get; init; }

    public TriangulatedPolygon Polygon { get; private set; } = TriangulatedPolygon.None;

    public override Bounds Bounds => _bounds;

    /// <summary>Starts the animation for the area inside this outline. Stops an animation that is still running.</summary>
    public void Show(Vector2[] outline)
    {
        _rising?.Kill();
        (Polygon, _bounds) = (
            new TriangulatedPolygon(OutlineSmoother.Smooth(outline)),
            Bounds.Of(outline).Grown(2 * Height)
        );
        _raised = new Vector2[Polygon.Outline.Length];
        Enabled = true;
        _rising = Tweens
            .FromTo(0, 1, Seconds, UpdateRiseAnimation)
            .Ease(Ease.Linear)
            .WithTarget(this)
            .On(TimeSource)
            .OnComplete(() => Enabled = false);
    }

    protected override void Draw(DrawList list)
    {
        var ring = Polygon.Outline;
        if (ring.Length < 3)
            return;
        for (var i = 0; i < ring.Length; i++)
            _raised[i] = ring[i] + new Vector2(0, _lift);
        var side = TargetLand.Tint.Darker(0.35f);
        list.AddSideFaces(ring, 0, _lift, Shade, Shade.WithAlpha(0));
        list.AddSideFaces(_raised, 0, _lift, side, side);
        TargetLand.DrawTopFace(list, _raised, Polygon.Triangles);
        list.AddPolygon(_raised, Polygon.Triangles, Colour.White.WithAlpha(_light));
    }

    void UpdateRiseAnimation(float fraction)
    {
        _lift = Height * MathF.Sin(MathF.PI * MathF.Pow(fraction, Suddenness));
        _light = FlashBrightness * (1 - fraction) * (1 - fraction);
    }
}
