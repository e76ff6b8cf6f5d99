using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>
/// Covers the sea with blue dusk while the player chooses a country, so that the countries to choose glow. Land of others becomes paler
/// meanwhile. The dusk does not cover land, because blue over orange would look like mud.
/// </summary>
public sealed class MapHaze : Visual
{
    const float Opacity = 0.36f;

    const float FadeSeconds = 0.35f;

    static readonly Colour Dusk = "#1B62A8";

    readonly Camera _camera;
    readonly Vector2[] _corners = new Vector2[4];
    float _strength;

    public MapHaze(Camera camera)
    {
        _camera = camera;
        RenderQueue = MapRenderQueues.Haze;
        SetStrength(0);
    }

    public override Bounds Bounds => _camera.GetVisibleBounds(MapStyle.MaxThickness).Grown(1);

    public void FadeIn() => FadeTo(1);

    public void FadeOut() => FadeTo(0);

    public void Hide()
    {
        Tweens.Kill(this);
        SetStrength(0);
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

    void FadeTo(float strength)
    {
        Tweens.Kill(this);
        Tweens.FromTo(_strength, strength, FadeSeconds, SetStrength).WithTarget(this);
    }

    void SetStrength(float strength)
    {
        _strength = strength;
        Enabled = strength > 0;
        Tint = Dusk.WithAlpha(strength * Opacity);
        MapStyle.SetHaze(strength);
    }
}
