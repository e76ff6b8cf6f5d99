using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>A piece of land in the look of who lost it, with a hole that grows until nothing is left.</summary>
public sealed class ZoneTransitionVfxElement : Component
{
    const string Origin = "_Origin";
    const string Radius = "_Radius";

    static readonly Material Plain = Vanishing("texel * tint");
    static readonly Material Patterned = Vanishing("tint * (1.0 - texel.a) + texel * tint.a");

    Tween? _growth;

    public LandView Land { get; private set; } = null!;

    public static ZoneTransitionVfxElement Make(SceneObject parent) =>
        new SceneObject("Taken Land", parent).Add(new ZoneTransitionVfxElement());

    public void Play(
        LandView look,
        Vector2[] ring,
        Vector2 origin,
        float unitsPerSecond,
        Action completed
    )
    {
        Object.IsActive = true;
        Land.SetRing(ring);
        (Land.Tint, Land.Pattern, Land.HasRim) = (look.Tint, look.Pattern, look.HasRim);
        var reach = 0f;
        foreach (var point in ring)
            reach = MathF.Max(reach, Vector2.Distance(point, origin));
        Land.Overrides.Set(Origin, origin);
        _growth = Tweens
            .Number(0, reach, reach / unitsPerSecond, SetRadius)
            .Ease(Ease.Linear)
            .WithTarget(this)
            .OnComplete(completed);
    }

    public void Stop()
    {
        _growth?.Kill();
        Object.IsActive = false;
    }

    protected override void OnCreated() =>
        Land = Object.Add(
            new LandView
            {
                Material = Plain,
                PatternMaterial = Patterned,
                Queue = ArenaQueues.TakenLand,
            }
        );

    /// <summary>Leaves a hole with a light edge.</summary>
    static Material Vanishing(string look) =>
        new(
            $$"""
            uniform vec4 {{Origin}};
            uniform float {{Radius}};
            vec4 colour(vec4 texel, vec4 tint)
            {
                float beyond = distance(world.xy, {{Origin}}.xy) - {{Radius}};
                if (beyond < 0.0)
                    discard;
                vec4 own = {{look}};
                return mix(vec4(own.a), own, smoothstep(0.0, 0.5, beyond));
            }
            """
        );

    void SetRadius(float radius) => Land.Overrides.Set(Radius, radius);
}
