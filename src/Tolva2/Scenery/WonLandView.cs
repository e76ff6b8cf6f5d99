using Tolva2.Geometry;

namespace Tolva2.Scenery;

/// <summary>A light over land that was just won. It fades quickly.</summary>
public sealed class WonLandView : Visual
{
    const float FadeSeconds = 0.35f;
    const float Opacity = 0.55f;

    Bounds _bounds;
    Tween? _fading;

    public TimeSource TimeSource { get; init; }

    public TriangulatedPolygon Polygon { get; private set; } = TriangulatedPolygon.None;

    public override Bounds Bounds => _bounds;

    /// <summary>Lights up the area inside this outline. An older light disappears.</summary>
    public void Show(Vector2[] outline)
    {
        (Polygon, _bounds) = (new(OutlineSmoother.Smooth(outline)), Bounds.Of(outline));
        _fading?.Kill();
        Enabled = true;
        _fading = Tweens
            .FromTo(Opacity, 0, FadeSeconds, alpha => Tint = Colour.White.WithAlpha(alpha))
            .Ease(Ease.Linear)
            .WithTarget(this)
            .On(TimeSource)
            .OnComplete(() => Enabled = false);
    }

    protected override void Draw(DrawList list) =>
        list.AddPolygon(Polygon.Outline, Polygon.Triangles, Tint);
}
