using Tolva2.Scenery;

namespace Tolva2.BattleRoyale;

/// <summary>
/// Draws the ring of lava: a thick mass with a glowing edge, on which plates of crust drift. They close up to dark rock around it.
/// </summary>
public sealed class LavaView : Visual
{
    const float RockWidth = 120;

    /// <summary>How far the lava lights up the ground in front of it, in world units.</summary>
    const float GlowReach = 4;

    /// <summary>Height of the lava's front side, in world units.</summary>
    const float Thickness = 1.1f;

    /// <summary>Name of the shader's value for the lava's place: its centre, its inner radius, and its width.</summary>
    const string Ring = "ring";

    public static readonly Colour Lava = "#FF6A2B";
    static readonly Colour HotLava = "#FFA52E";
    static readonly Colour Glow = "#FFE98A";
    static readonly Colour Side = "#A82E22";
    static readonly Colour Crust = "#B93A26";
    static readonly Colour DarkRock = "#3B2433";

    /// <summary>
    /// Shader for the lava. "depth" is how far a pixel is behind the inner edge. Plates are the bumps of a bent grid, and the
    /// farther they are from the edge, the less lava is visible between them.
    /// </summary>
    static readonly Material LavaMaterial = MakeLavaMaterial(
        $$"""
        uniform vec4 {{Ring}};
        uniform vec4 lava;
        uniform vec4 hotLava;
        uniform vec4 glow;
        uniform vec4 side;
        uniform vec4 crust;
        uniform vec4 rock;
        uniform float glowReach;
        uniform float thickness;
        vec4 ground(vec2 place, float depth)
        {
            float depthAbove = length(place + vec2(0.0, thickness)) - {{Ring}}.z;
            float light = max(0.0, 1.0 + depth / glowReach);
            return mix(0.6 * light * light * hotLava, side, smoothstep(0.0, 0.08, depthAbove));
        }
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 place = worldPosition.xy - {{Ring}}.xy;
            float depth = length(place) - {{Ring}}.z;
            if (depth < -0.08)
                return ground(place, depth);
            vec2 cell = worldPosition.xy * 0.5 + vec2(0.12 * time, 0.0);
            cell += 0.9 * vec2(sin(cell.y * 1.1 + 0.1 * time), sin(cell.x * 0.9 + 1.0));
            // A parabola looks like half a wave of a sine here, and is faster.
            vec2 wave = fract(cell / 3.1416);
            wave *= 4.0 * (1.0 - wave);
            float bump = wave.x * wave.y;
            float distant = min(depth / {{Ring}}.w, 1.0);
            float gap = mix(0.62, -0.1, sqrt(max(distant, 0.0)));
            vec4 molten = mix(hotLava, lava, smoothstep(0.5, 5.0, depth));
            vec4 plate = mix(crust, rock, distant);
            vec4 surface = mix(molten, plate, smoothstep(gap, gap + 0.06, bump));
            surface = mix(glow, surface, smoothstep(0.5, 0.65, depth - 0.35 * bump));
            return depth > 0.0 ? surface : mix(ground(place, depth), surface, 1.0 + depth / 0.08);
        }
        """
    );

    /// <summary>Number of corners of each ring, enough to make it look round from nearby.</summary>
    const int RingPointCount = 240;

    static readonly Vector2[] UnitCircle = Polygons.Ellipse(Vector2.Zero, 1, 1, RingPointCount);

    readonly CachedService<BattleRoyaleController> _match = new();
    readonly Vector2[] _ring = new Vector2[RingPointCount];

    public LavaView() => RenderQueue = ArenaRenderQueues.GroundEffect;

    public override Bounds Bounds => Bounds.Around(Vector2.Zero, 2 * RockWidth + RockWidth);

    protected override void OnLateUpdate()
    {
        var danger = _match.Get().DangerZone;
        var width = danger.OuterRadius - danger.SafeRadius;
        MaterialOverrides.Set(Ring, new Vector4(danger.SafeCentre, danger.SafeRadius, width));
    }

    protected override void Draw(DrawList list)
    {
        var danger = _match.Get().DangerZone;
        var (centre, inner, outer) = (danger.SafeCentre, danger.SafeRadius, danger.OuterRadius);
        AddRing(list, centre, outer, outer + RockWidth, DarkRock);
        list.SetMaterial(LavaMaterial);
        AddRing(list, centre, Math.Max(0, inner - GlowReach), outer, Colour.White);
        list.SetMaterial(Material);
    }

    void AddRing(DrawList list, Vector2 centre, float inner, float outer, Colour colour)
    {
        for (var i = 0; i < RingPointCount; i++)
            _ring[i] = centre + UnitCircle[i] * (inner + outer) / 2;
        list.AddLine(_ring, outer - inner, colour, isClosed: true);
    }

    static Material MakeLavaMaterial(string fragmentCode)
    {
        var material = new Material(fragmentCode);
        material.Set("lava", Lava);
        material.Set("hotLava", HotLava);
        material.Set("glow", Glow);
        material.Set("side", Side);
        material.Set("crust", Crust);
        material.Set("rock", DarkRock);
        material.Set("glowReach", GlowReach);
        material.Set("thickness", Thickness);
        return material;
    }
}
