using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>A piece of land in the look of who lost it, with a hole that grows until nothing is left.</summary>
public sealed class ZoneTransitionVfxElement : Component
{
    const string Origin = "_Origin";
    const string Radius = "_Radius";

    const string Upon = "tint * (1.0 - texel.a) + texel * tint.a";

    /// <summary>So dense is a veil at first. It mixes two colours into one that nobody has, so it must go soon.</summary>
    const float VeilAlpha = 0.65f;
    const float VeilSeconds = 0.8f;

    static readonly Material Plain = Vanishing("texel * tint");
    static readonly Material Patterned = Vanishing(Upon);
    static readonly Material Veil = Vanishing(Upon, edge: "0.5", Mask.Inside);

    Tween? _growth;

    public LandView Land { get; private set; } = null!;

    public static ZoneTransitionVfxElement Make(SceneObject parent) =>
        new SceneObject("Taken Land", parent).Add(new ZoneTransitionVfxElement());

    /// <param name="taker">The land upon which the piece is a veil that fades.</param>
    public void Play(
        LandView look,
        Vector2[] ring,
        LandView? taker,
        Vector2 origin,
        float unitsPerSecond,
        Action completed
    )
    {
        var colour = look.Tint;
        Object.IsActive = true;
        Land.SetRing(ring);
        (Land.Tint, Land.Pattern, Land.HasRim) = (colour, look.Pattern, look.HasRim);
        (Land.Below, Land.PatternMaterial, Land.Queue) = taker is null
            ? (null, Patterned, ArenaQueues.FormerLand)
            : (taker, Veil, ArenaQueues.TakenLand);
        var reach = 0f;
        foreach (var point in ring)
            reach = MathF.Max(reach, Vector2.Distance(point, origin));
        Land.Overrides.Set(Origin, origin);
        _growth = Tweens
            .Number(0, reach, reach / unitsPerSecond, radius =>
            {
                Land.Overrides.Set(Radius, radius);
                if (taker is null)
                    return;
                var left = MathF.Max(0, 1 - radius / unitsPerSecond / VeilSeconds);
                Land.Tint = colour.WithAlpha(VeilAlpha * left * left);
            })
            .Ease(Ease.Linear)
            .WithTarget(this)
            .OnComplete(completed);
    }

    public void Stop()
    {
        _growth?.Kill();
        Object.IsActive = false;
    }

    protected override void OnCreated() => Land = Object.Add(new LandView { Material = Plain });

    /// <summary>Leaves a hole with a light edge.</summary>
    static Material Vanishing(string look, string edge = "own.a", Mask mask = Mask.None) =>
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
                return mix(vec4({{edge}}), own, smoothstep(0.0, 0.5, beyond));
            }
            """
        )
        {
            Mask = mask,
        };
}
