using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>
/// Pales the map while the player chooses a country, so that the countries to choose stand out. White keeps every hue: any other
/// colour would make the land of an orange player look like mud.
/// </summary>
public sealed class MapHaze : Visual
{
    const float Strength = 0.38f;
    const float FadeSeconds = 0.35f;

    readonly Camera _camera;
    readonly Vector2[] _corners = new Vector2[4];

    public MapHaze(Camera camera)
    {
        _camera = camera;
        RenderQueue = MapRenderQueues.Haze;
        Tint = Colour.White.WithAlpha(0);
        Enabled = false;
    }

    public override Bounds Bounds => _camera.GetVisibleBounds(MapStyle.MaxThickness).Grown(1);

    public void FadeIn()
    {
        Enabled = true;
        FadeTo(Strength);
    }

    public void FadeOut()
    {
        if (Enabled)
            FadeTo(0).OnComplete(Hide);
    }

    public void Hide()
    {
        Tweens.Kill(this);
        Tint = Tint.WithAlpha(0);
        Enabled = false;
    }

    protected override void Draw(DrawList list)
    {
        var (min, max) = (Bounds.Min, Bounds.Max);
        (_corners[0], _corners[1], _corners[2], _corners[3]) = (
            min,
            min.WithX(max.X),
            max,
            max.WithX(min.X)
        );
        list.AddPolygon(_corners, DrawList.QuadIndices, Tint);
    }

    Tween FadeTo(float alpha)
    {
        Tweens.Kill(this);
        return Tweens
            .FromTo(Tint.A, alpha, FadeSeconds, value => Tint = Tint.WithAlpha(value))
            .WithTarget(this);
    }
}
