using Tolva2.Geometry;

namespace Tolva2.Scenery;

/// <summary>Draws the shallow water around the ground of the arena, and the waves that run up its beach.</summary>
public sealed class SurfView : Visual
{
    /// <summary>How round the waves are, in world units.</summary>
    const float SurfSoftness = 1.8f;

    /// <summary>Distance from the coast, in world units, that a wave has when it is half way to the beach.</summary>
    const float SurfDistance = 2.1f;

    /// <summary>How far the shallow water around the ground reaches, in world units.</summary>
    const float ShallowsWidth = 7;

    static readonly Colour Shallows = "#C9FBF0";

    /// <summary>
    /// Material of waves that run up the beach, with gaps between them. Its texture is the blurred ground, so the waves are rounder
    /// than the coast. The logarithm turns the texture's opacity into the distance from <see cref="SurfDistance"/>, in world units.
    /// Far from there, the opacity has too few steps for smooth waves.
    /// </summary>
    static readonly Material Surf = new(
        FormattableString.Invariant(
            $$"""
            vec4 colour(vec4 texel, vec4 tint)
            {
                float distance = {{SurfSoftness
                / 1.7f:0.00}} * log((1.0 - texel.a) / max(texel.a, 0.004));
                float progress = fract(time / 4.5);
                float crest = 1.0 - smoothstep(0.1, 0.24, abs(distance - mix(1.3, -1.3, progress)));
                vec2 place = worldPosition.xy * 0.23;
                float gaps = smoothstep(-0.9, 0.1, sin(place.x + sin(place.y)) + sin(place.y * 1.7 - place.x * 0.6));
                return tint * crest * gaps * sin(progress * 3.14159);
            }
            """
        )
    );

    SoftShadow? _shallows;
    SoftShadow? _surf;

    public required GroundView Ground { get; init; }

    public required Camera Camera { get; init; }

    public override Bounds Bounds => Ground.Bounds.Grown(2 * ShallowsWidth);

    /// <summary>Surrounds the current outline of the ground.</summary>
    public void Update()
    {
        OnDestroyed();
        var outline = Ground.Polygon.Outline;
        var hasGround = outline.Length > 2;
        _shallows = hasGround ? new(outline, ShallowsWidth) : null;
        _surf = hasGround ? new(CountrySmoother.Expand(outline, SurfDistance), SurfSoftness) : null;
    }

    protected override void Draw(DrawList list)
    {
        if (Ground.Covers(Camera.GetVisibleBounds()))
            return;
        _shallows?.AddTo(list, Vector2.Zero, Shallows);
        list.SetMaterial(Surf);
        _surf?.AddTo(list, new(0, -GroundView.Thickness / 2), Colour.White.WithAlpha(0.8f));
    }

    protected override void OnDestroyed()
    {
        _shallows?.Dispose();
        _surf?.Dispose();
    }
}
