using Tolva2.Geometry;
using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>
/// Land that a killer has taken, still in its old colour and pattern. A round hole grows in it until nothing is left. Meanwhile,
/// it fades, because players must see soon whose land it is now.
/// </summary>
public sealed class ZoneTransitionVfxElement : Visual
{
    const string Origin = "_Origin";
    const string Radius = "_Radius";
    const string Opacity = "_Opacity";

    /// <summary>How fast the hole grows, in world units per second.</summary>
    const float Speed = 5;

    const float FadeSeconds = 0.8f;

    Bounds _bounds;
    LandView? _lostLand;
    float _opacity;

    public ZoneTransitionVfxElement() => RenderQueue = ArenaRenderQueues.LostLand;

    public TriangulatedPolygon Land { get; private set; } = TriangulatedPolygon.None;

    public override Bounds Bounds => _bounds;

    /// <summary>Starts the animation. The hole grows from the origin until all the land is gone.</summary>
    /// <param name="outline">The taken part of the lost land.</param>
    public void Play(Vector2[] outline, LandView lostLand, Vector2 origin, Action onCompleted)
    {
        Object.IsActive = true;
        (Land, _bounds) = (new(OutlineSmoother.Smooth(outline)), Bounds.Of(outline));
        _lostLand = lostLand;
        var reach = 0f;
        foreach (var point in outline)
            reach = MathF.Max(reach, Vector2.Distance(point, origin));
        MaterialOverrides.Set(Origin, origin);
        Tweens
            .FromTo(0, reach, reach / Speed, radius =>
            {
                MaterialOverrides.Set(Radius, radius);
                _opacity = MathF.Max(0, 1 - radius / Speed / FadeSeconds);
                MaterialOverrides.Set(Opacity, _opacity);
            })
            .Ease(Ease.Linear)
            .WithTarget(this)
            .OnComplete(onCompleted);
    }

    public void Stop()
    {
        Tweens.Kill(this);
        Object.IsActive = false;
    }

    protected override void Draw(DrawList list)
    {
        if (_opacity > 0)
            _lostLand?.DrawTop(list, Land.Outline, Land.Triangles, LandWithHole);
    }

    static readonly Material LandWithHole = new(
        $$"""
        uniform vec4 {{Origin}};
        uniform float {{Radius}};
        uniform float {{Opacity}};
        vec4 colour(vec4 texel, vec4 tint)
        {
            float beyond = distance(worldPosition.xy, {{Origin}}.xy) - {{Radius}};
            vec4 land = tint * (1.0 - texel.a) + texel * tint.a;
            return land * smoothstep(0.0, 0.06, beyond) * {{Opacity}};
        }
        """
    );
}
