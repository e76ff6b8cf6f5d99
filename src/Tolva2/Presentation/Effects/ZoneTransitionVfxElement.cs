using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The lost land of one character, in its old colours. A round hole grows in it until nothing is left.</summary>
public sealed class ZoneTransitionVfxElement : Component
{
    const string Origin = "_Origin";
    const string Radius = "_Radius";

    /// <summary>Widths of the hole's edge and of the light band behind it, in world units.</summary>
    const string EdgeWidths = "vec2(0.06, 0.7)";

    const string PatternOnTint = "tint * (1.0 - texel.a) + texel * tint.a";

    /// <summary>How fast the hole grows in land that nobody has taken, in world units per second.</summary>
    const float DissolvingSpeed = 16;

    /// <summary>How fast the killer's colour covers the taken land, in world units per second.</summary>
    const float TakingSpeed = 5;

    const string PlainTint = "texel * tint";

    static readonly Material Plain = MakeVanishingMaterial(PlainTint);
    static readonly Material Patterned = MakeVanishingMaterial(PatternOnTint);
    static readonly Material PaintedOver = MakeVanishingMaterial(
        PatternOnTint,
        MaskMode.VisibleInsideMask
    );

    /// <summary>Material of the sides of taken land, which the top of the winner's land hides.</summary>
    static readonly Material PaintedOverSide = MakeVanishingMaterial(
        PlainTint,
        MaskMode.VisibleOutsideMask
    );

    Tween? _growth;

    public LandView VanishingLand { get; } = new();

    /// <summary>Starts the animation. The hole grows from the origin until all the lost land is gone.</summary>
    /// <param name="winnerLand">
    /// The killer's land, which appears in the hole, or null if nobody takes the lost land.
    /// </param>
    public void Play(
        LandView lostLand,
        Vector2[] outline,
        LandView? winnerLand,
        Vector2 origin,
        Action onCompleted
    )
    {
        Object.IsActive = true;
        VanishingLand.SetOutline(outline);
        (VanishingLand.Tint, VanishingLand.Pattern, VanishingLand.HasRaisedRim) = (
            lostLand.Tint,
            lostLand.Pattern,
            lostLand.HasRaisedRim
        );
        (VanishingLand.Below, VanishingLand.PatternMaterial, VanishingLand.RenderQueue) = winnerLand
            is null
            ? (null, Patterned, ArenaRenderQueues.DissolvingLand)
            : (winnerLand, PaintedOver, ArenaRenderQueues.LostLand);
        VanishingLand.Material = winnerLand is null ? Plain : PaintedOverSide;
        var reach = 0f;
        foreach (var point in outline)
            reach = MathF.Max(reach, Vector2.Distance(point, origin));
        VanishingLand.MaterialOverrides.Set(Origin, origin);
        VanishingLand.MaterialOverrides.Set(Radius, 0f);
        _growth = Tweens
            .FromTo(
                0,
                reach,
                reach / (winnerLand is null ? DissolvingSpeed : TakingSpeed),
                radius => VanishingLand.MaterialOverrides.Set(Radius, radius)
            )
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
    static Material MakeVanishingMaterial(string colourExpression, MaskMode mask = MaskMode.None) =>
        new(
            $$"""
            uniform vec4 {{Origin}};
            uniform float {{Radius}};
            vec4 colour(vec4 texel, vec4 tint)
            {
                float beyond = distance(worldPosition.xy, {{Origin}}.xy) - {{Radius}};
                vec2 widths = {{EdgeWidths}};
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
