using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>A piece of land in the look of who lost it, with a hole that grows until nothing is left.</summary>
public sealed class ZoneTransitionVfxElement : Component
{
    const string Origin = "_Origin";
    const string Radius = "_Radius";

    const string PatternOnTint = "tint * (1.0 - texel.a) + texel * tint.a";

    /// <summary>So dense is a veil at first. It mixes two colours into one that nobody has, so it must go soon.</summary>
    const float VeilAlpha = 0.65f;
    const float VeilSeconds = 0.8f;

    static readonly Material Plain = MakeVanishingMaterial("texel * tint");
    static readonly Material Patterned = MakeVanishingMaterial(PatternOnTint);
    static readonly Material Veil = MakeVanishingMaterial(
        PatternOnTint,
        edgeExpression: "0.5",
        MaskMode.VisibleInsideMask
    );

    Tween? _growth;

    public LandView VanishingLand { get; private set; } = null!;

    public static ZoneTransitionVfxElement Make(SceneObject parent) =>
        new SceneObject("Taken Land", parent).Add(new ZoneTransitionVfxElement());

    /// <param name="winnerLand">The land upon which the piece is a veil that fades.</param>
    public void Play(
        LandView lostLand,
        Vector2[] outline,
        LandView? winnerLand,
        Vector2 origin,
        float unitsPerSecond,
        Action onCompleted
    )
    {
        var colour = lostLand.Tint;
        Object.IsActive = true;
        VanishingLand.SetOutline(outline);
        (VanishingLand.Tint, VanishingLand.Pattern, VanishingLand.HasRaisedRim) = (
            colour,
            lostLand.Pattern,
            lostLand.HasRaisedRim
        );
        (VanishingLand.Below, VanishingLand.PatternMaterial, VanishingLand.RenderQueue) = winnerLand
            is null
            ? (null, Patterned, ArenaRenderQueues.DissolvingLand)
            : (winnerLand, Veil, ArenaRenderQueues.TakenLand);
        var reach = 0f;
        foreach (var point in outline)
            reach = MathF.Max(reach, Vector2.Distance(point, origin));
        VanishingLand.MaterialOverrides.Set(Origin, origin);
        _growth = Tweens
            .FromTo(0, reach, reach / unitsPerSecond, radius =>
            {
                VanishingLand.MaterialOverrides.Set(Radius, radius);
                if (winnerLand is null)
                    return;
                var left = MathF.Max(0, 1 - radius / unitsPerSecond / VeilSeconds);
                VanishingLand.Tint = colour.WithAlpha(VeilAlpha * left * left);
            })
            .Ease(Ease.Linear)
            .WithTarget(this)
            .OnComplete(onCompleted);
    }

    public void Stop()
    {
        _growth?.Kill();
        Object.IsActive = false;
    }

    protected override void OnCreated() =>
        VanishingLand = Object.Add(new LandView { Material = Plain });

    /// <summary>Leaves a hole with a light edge.</summary>
    static Material MakeVanishingMaterial(
        string colourExpression,
        string edgeExpression = "own.a",
        MaskMode mask = MaskMode.None
    ) =>
        new(
            $$"""
            uniform vec4 {{Origin}};
            uniform float {{Radius}};
            vec4 colour(vec4 texel, vec4 tint)
            {
                float beyond = distance(world.xy, {{Origin}}.xy) - {{Radius}};
                if (beyond < 0.0)
                    discard;
                vec4 own = {{colourExpression}};
                return mix(vec4({{edgeExpression}}), own, smoothstep(0.0, 0.5, beyond));
            }
            """
        )
        {
            MaskMode = mask,
        };
}
