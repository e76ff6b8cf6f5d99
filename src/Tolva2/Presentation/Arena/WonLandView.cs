namespace Tolva2.Presentation;

/// <summary>Land that was just won: it lights up, and settles into the colour of its owner.</summary>
public sealed class WonLandView : Visual
{
    const float Seconds = 0.35f;
    const float Brightness = 0.7f;

    Bounds _bounds;
    float _light;
    Tween? _fading;

    public LandSurface Surface { get; private set; } = LandSurface.None;

    public override Bounds Bounds => _bounds;

    /// <summary>Shows this land in place of what it showed before.</summary>
    public Tween Show(Vector2[] ring)
    {
        _fading?.Kill();
        (Surface, _bounds) = (new LandSurface(ring), Bounds.Of(ring));
        Enabled = true;
        return _fading = Tweens
            .Number(Brightness, 0, Seconds, light => _light = light)
            .Ease(Ease.OutQuad)
            .WithTarget(this)
            .OnComplete(() => Enabled = false);
    }

    protected override void Draw(DrawList list)
    {
        list.AddSurface(Surface.Ring, Surface.Triangles, Colour.White.WithAlpha(_light));
    }
}
