using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>The lost land of one character, in its old colours. A round hole grows in it until nothing is left.</summary>
public sealed class ZoneTransitionVfxElement : Component
{
    const string Origin = "_Origin";
    const string Radius = "_Radius";

    const string PatternOnTint = "tint * (1.0 - texel.a) + texel * tint.a";

    /// <summary>
    /// Opacity of the victim's colours over the killer's land at first. They fade soon, because the mixed colour could be
    /// mistaken for a third character's land.
    /// </summary>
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

    public LandView VanishingLand { get; } = new() { Material = Plain };

    /// <summary>Starts the animation. The hole grows from the origin until all the lost land is gone.</summary>
    /// <param name="winnerLand">
    /// The killer's land, which shows through the lost land, or null if nobody takes the lost land.
    /// </param>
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

    protected override void OnCreated() => Object.Add(VanishingLand);

    /// <summary>Returns a material for land with a growing round hole, whose edge is light.</summary>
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
                float beyond = distance(worldPosition.xy, {{Origin}}.xy) - {{Radius}};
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
