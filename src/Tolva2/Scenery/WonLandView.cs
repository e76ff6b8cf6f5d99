using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Lifts and lights up land that was just won, then lowers it into the land of its owner.</summary>
public sealed class WonLandView : Visual
{
    const float Seconds = 0.35f;
    const float Opacity = 0.55f;

    /// <summary>How high the land rises, in world units.</summary>
    const float Height = 20 / ArenaScale.CanvasUnitsPerWorldUnit;

    Vector2[] _raised = [];
    Bounds _bounds;
    float _fraction;
    Tween? _rising;

    public WonLandView() => Enabled = false;

    public TimeSource TimeSource { get; init; }

    public TriangulatedPolygon Polygon { get; private set; } = TriangulatedPolygon.None;

    public override Bounds Bounds => _bounds;

    /// <summary>Starts the animation for the area inside this outline. Ends an older one.</summary>
    public void Show(Vector2[] outline)
    {
        Polygon = new(OutlineSmoother.Smooth(outline));
        _bounds = Bounds.Of(outline).Grown(Height);
        _raised = new Vector2[Polygon.Outline.Length];
        _rising?.Kill();
        Enabled = outline.Length > 0;
        _rising = Tweens
            .FromTo(0, 1, Seconds, fraction => _fraction = fraction)
            .Ease(Ease.Linear)
            .WithTarget(this)
            .On(TimeSource)
            .OnComplete(() => Enabled = false);
    }

    protected override void Draw(DrawList list)
    {
        var land = Get<LandView>()!;
        var height = Height * MathF.Sin(MathF.PI * _fraction);
        for (var i = 0; i < _raised.Length; i++)
            _raised[i] = Polygon.Outline[i] + new Vector2(0, height);
        var side = land.Tint.Darker(0.35f);
        list.AddSideFaces(_raised, height, side);
        land.DrawTop(list, _raised, Polygon.Triangles, Material.PatternOverTint);
        var light = Colour.White.WithAlpha(Opacity * (1 - _fraction));
        list.AddPolygon(_raised, Polygon.Triangles, light);
    }
}
