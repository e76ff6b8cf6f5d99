using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The lost land of one character, in its old colours. A round hole grows in it until nothing is left.</summary>
public sealed class ZoneTransitionVfxElement : Component
{
    const string Origin = "_Origin";
    const string Radius = "_Radius";

    /// <summary>Widths of the hole's edge and of the light band behind it, in world units.</summary>
    const string SharpEdge = "vec2(0.06, 0.7)";
    const string SoftEdge = "vec2(1.5, 3.0)";

    const string PatternOnTint = "tint * (1.0 - texel.a) + texel * tint.a";

    /// <summary>Opacity of the victim's colours over the killer's land at first.</summary>
    const float VeilAlpha = 0.65f;
    const float VeilSeconds = 0.8f;

    /// <summary>
    /// How much white is mixed into the victim's colours at first. It soon rises to 1, because a mix of two colours could be
    /// mistaken for a third character's land.
    /// </summary>
    const float VeilPaleness = 0.5f;

    static readonly Material Plain = MakeVanishingMaterial("texel * tint", SharpEdge);
    static readonly Material Patterned = MakeVanishingMaterial(PatternOnTint, SharpEdge);
    static readonly Material Veil = MakeVanishingMaterial(
        PatternOnTint,
        SoftEdge,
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
                VanishingLand.Tint = colour
                    .Lighter(Maths.Lerp(1, VeilPaleness, left * left * left * left))
                    .WithAlpha(VeilAlpha * left * left);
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

    /// <summary>Returns a material for land with a growing round hole. The land around the hole is lighter.</summary>
    static Material MakeVanishingMaterial(
        string colourExpression,
        string edgeWidths,
        MaskMode mask = MaskMode.None
    ) =>
        new(
            $$"""
            uniform vec4 {{Origin}};
            uniform float {{Radius}};
            vec4 colour(vec4 texel, vec4 tint)
            {
                float beyond = distance(worldPosition.xy, {{Origin}}.xy) - {{Radius}};
                vec2 widths = {{edgeWidths}};
                vec4 own = {{colourExpression}};
                float light = 0.6 * (1.0 - smoothstep(0.0, widths.y, beyond));
                return mix(own, vec4(own.a), light) * smoothstep(0.0, widths.x, beyond);
            }
            """
        )
        {
            MaskMode = mask,
        };
}
