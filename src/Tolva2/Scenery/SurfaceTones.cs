using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// Materials that divide the ground into large rounded areas in several tones, with rivers between them.
/// The areas never repeat, because the graphics card calculates them from the place in the world.
/// </summary>
static class SurfaceTones
{
    /// <summary>Name of the shader's value for the ground's colour in the middle of the areas.</summary>
    public const string SecondColour = "secondColour";

    /// <summary>Name of the shader's value for the colour of the shadows beside the ground's terraces.</summary>
    public const string TerraceShadowColour = "terraceShadowColour";

    /// <summary>Name of the shader's value for the colour of the banks of rivers, and of the paths to their bridges.</summary>
    public const string BankColour = "bankColour";

    /// <summary>Name of the shader's value for the colour of rivers, which is transparent if there are none.</summary>
    public const string RiverColour = "riverColour";

    /// <summary>Name of the shader's value that is 1 if the ground has lower and higher terraces too, and otherwise 0.</summary>
    public const string ExtraTerraces = "extraTerraces";

    /// <summary>Name of the shader's value for the point from which colour floods land that was just won.</summary>
    public const string FloodOrigin = "floodOrigin";

    /// <summary>Name of the shader's value for how far the flood has got, in world units.</summary>
    public const string FloodRadius = "floodRadius";

    /// <summary>Name of the shader's value that is 1 on land with faint hills and a clear pattern, and otherwise 0.</summary>
    public const string Evenness = "evenness";

    /// <summary>How far the white crest of the flood reaches to both sides, in world units.</summary>
    const string FloodCrestWidth = "3.5";

    /// <summary>
    /// How far areas and rivers are bent at a place, from -1 to 1 in both directions. Calculated once for both, because each sine
    /// costs time in every pixel. <see cref="GetBend"/> is the same in C#.
    /// </summary>
    internal const string BendFunction =
        "vec2 bend(vec2 place) { return vec2(sin(place.y * 0.15), sin(place.x * 0.14 + 1.0)); }";

    /// <summary>Result of the shader's function "hills" at which the outer band of an area begins.</summary>
    internal const string OuterEdge = "0.375";

    /// <summary>Result of the shader's function "hills" at which the middle of an area begins.</summary>
    internal const string InnerEdge = "1.175";

    /// <summary>Heights at which the additional terraces of high hills begin.</summary>
    const string LowestEdge = "-0.425";
    const string HighestEdge = "1.8";

    /// <summary>
    /// "hills" returns a smooth height from -2.6 to 2.6. Its waves have unrelated lengths, which keeps the areas irregular. "tone"
    /// returns 0 between the areas, 0.5 in their outer band, and 1 in their middle.
    /// </summary>
    internal const string ToneFunctions = $$"""
        float hills(vec2 bent)
        {
            return sin(bent.x * 0.13 + bent.y * 0.05) + sin(bent.y * 0.17 - bent.x * 0.07 + 2.0)
                + 0.6 * sin((bent.x + bent.y) * 0.21);
        }
        float tone(float height)
        {
            return 0.5 * (smoothstep({{OuterEdge}} - 0.025, {{OuterEdge}} + 0.025, height)
                + smoothstep({{InnerEdge}} - 0.025, {{InnerEdge}} + 0.025, height));
        }
        """;

    /// <summary>Returns 1 on the additional terraces of high hills.</summary>
    const string ExtraTerraceFunction = $$"""
        uniform float {{ExtraTerraces}};
        float extraTone(float height)
        {
            return {{ExtraTerraces}} * (smoothstep({{HighestEdge}} - 0.025, {{HighestEdge}} + 0.025, height)
                + 1.0 - smoothstep({{LowestEdge}} - 0.025, {{LowestEdge}} + 0.025, height));
        }
        """;

    /// <summary>How far the shadow at the foot of the ground's terraces reaches, in world units.</summary>
    const string ShadowReach = "1.4";

    /// <summary>
    /// Returns how dark the ground is beside a terrace: most at its foot, and less the farther away. The light comes from the upper
    /// left, so the shadow is fainter there. "slope" says how much the height changes per world unit to the right and up.
    /// </summary>
    internal const string TerraceShadowFunction = $$"""
        float terraceShadow(float height, float edge, vec2 slope)
        {
            float steepness = length(slope);
            float depth = (edge - height) / max(steepness, 0.04);
            float fade = clamp(1.0 - depth / {{ShadowReach}}, 0.0, 1.0);
            float turned = 0.65 + 0.35 * dot(slope, vec2(-0.6, 0.8)) / max(steepness, 0.001);
            return step(0.0, depth) * fade * fade * turned;
        }
        """;

    /// <summary>Material of the ground: terraces with groups of marks, and rivers.</summary>
    public static readonly Material Ground = new(
        $$"""
        uniform vec4 {{SecondColour}};
        uniform vec4 {{TerraceShadowColour}};
        uniform vec4 {{BankColour}};
        uniform vec4 {{RiverColour}};
        {{BendFunction}}
        {{ToneFunctions}}
        {{ExtraTerraceFunction}}
        {{TerraceShadowFunction}}
        {{Rivers.ShaderFunctions}}
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 place = worldPosition.xy;
            vec2 bent = bend(place);
            float height = hills(place + 3.0 * bent);
            vec2 slope = vec2(dFdx(height) / dFdx(place.x), dFdy(height) / dFdy(place.y));
            float area = tone(height);
            float extra = 0.12 * extraTone(height);
            float shade = max(terraceShadow(height, {{OuterEdge}}, slope), terraceShadow(height, {{InnerEdge}}, slope));
            float extraShade = max(terraceShadow(height, {{LowestEdge}}, slope), terraceShadow(height, {{HighestEdge}}, slope));
            shade = max(shade, {{ExtraTerraces}} * extraShade);
            vec4 surface = mix(mix(tint, {{SecondColour}}, area), {{TerraceShadowColour}}, max(0.55 * shade, extra));
            vec4 mark = texel * smoothstep(-0.8, 1.8, height);
            surface = surface * (1.0 - mark.a) + mark;
            return {{RiverColour}}.a > 0.0 ? river(surface, place, bent, {{RiverColour}}, {{BankColour}}) : surface;
        }
        """
    );

    /// <summary>GLSL function that makes the coast transparent in rivers.</summary>
    static readonly string CoastFunction = $$"""
        uniform vec4 {{RiverColour}};
        {{BendFunction}}
        {{Rivers.ShaderFunctions}}
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 place = worldPosition.xy;
            return texel * tint * ({{RiverColour}}.a > 0.0 ? coastOpacity(place, bend(place)) : 1.0);
        }
        """;

    /// <summary>Material of the beach, the side of the ground below it, and its shadow.</summary>
    public static readonly Material Coast = new(CoastFunction);

    /// <summary>Material of the white foam along the coast.</summary>
    public static readonly Material Foam = new(CoastFunction) { DrawsEachPixelOnce = true };

    /// <summary>Opacity of the pattern on land. It is fainter than the same pattern on cards.</summary>
    const string PatternOpacity = "0.55";

    /// <summary>The same on land of rivals.</summary>
    const string RivalPatternOpacity = "1.3";

    /// <summary>How clear hills and rivers are on land of rivals, compared with the player's own land.</summary>
    const string RivalReliefOpacity = "0.8";

    /// <summary>How much white is on the slopes of land that face the light, from 0 to 1.</summary>
    const string SlopeLight = "0.2";

    /// <summary>How much deeper the colour of the slopes on the other side is, from 0 to 1.</summary>
    const string SlopeDepth = "0.24";

    /// <summary>How quickly steeper slopes of land get lighter or darker.</summary>
    const string SlopeContrast = "1.7";

    /// <summary>How much deeper the colour of land is where a river flows below it, from 0 to 1.</summary>
    const string RiverDepth = "0.1";

    /// <summary>
    /// Returns the colour of land. The hills and rivers of the ground show faintly through it, in tones of its colour. These tones
    /// have no edges, because a line or an oval on land would look like a border or a trail.
    /// </summary>
    static readonly string LandFunction = $$"""
        uniform float {{Evenness}};
        uniform vec4 {{RiverColour}};
        {{BendFunction}}
        {{ToneFunctions}}
        {{Rivers.ShaderFunctions}}
        vec4 relief(vec4 tint)
        {
            vec2 place = worldPosition.xy;
            vec2 bent = bend(place);
            float height = hills(place + 3.0 * bent);
            vec2 slope = vec2(dFdx(height) / dFdx(place.x), dFdy(height) / dFdy(place.y));
            float light = clamp(0.5 + {{SlopeContrast}} * dot(slope, vec2(0.6, -0.8)), 0.0, 1.0);
            vec4 deep = vec4(tint.rgb * tint.rgb, tint.a);
            vec4 top = mix(mix(tint, deep, {{SlopeDepth}} * (1.0 - light)), vec4(tint.a), {{SlopeLight}} * light);
            return {{RiverColour}}.a > 0.0 ? mix(top, deep, {{RiverDepth}} * riverBed(place, bent)) : top;
        }
        vec4 land(vec4 texel, vec4 tint)
        {
            vec4 pattern = mix({{PatternOpacity}}, {{RivalPatternOpacity}}, {{Evenness}}) * texel;
            vec4 paint = mix(tint, relief(tint), mix(1.0, {{RivalReliefOpacity}}, {{Evenness}}));
            return paint * (1.0 - pattern.a) + pattern * tint.a;
        }
        """;

    public static readonly Material Land = MakeLand(evenness: 0);
    public static readonly Material RivalLand = MakeLand(evenness: 1);

    /// <summary>
    /// Material of land that was just won. Its colour floods it from one point, below a soft white crest. The area that the flood has
    /// not reached yet is slightly paler. On land of rivals, both are fainter.
    /// </summary>
    public static readonly Material FloodedLand = new(
        $$"""
        uniform vec4 {{FloodOrigin}};
        uniform float {{FloodRadius}};
        {{LandFunction}}
        vec4 colour(vec4 texel, vec4 tint)
        {
            float beyond = distance(worldPosition.xy, {{FloodOrigin}}.xy) - {{FloodRadius}};
            float crest = max(0.0, 1.0 - abs(beyond) / {{FloodCrestWidth}});
            float ahead = smoothstep(-{{FloodCrestWidth}}, {{FloodCrestWidth}}, beyond);
            float light = (0.22 * ahead + 0.45 * crest * crest) * mix(1.0, 0.5, {{Evenness}});
            vec4 own = land(texel, tint);
            return mix(own, vec4(own.a), light);
        }
        """
    );

    static Material MakeLand(float evenness)
    {
        var material = new Material(
            $$"""
            {{LandFunction}}
            vec4 colour(vec4 texel, vec4 tint) { return land(texel, tint); }
            """
        );
        material.Set(Evenness, evenness);
        return material;
    }

    /// <summary>Returns the same height as the shader's function "hills" at a place in the world.</summary>
    public static float GetHeight(Vector2 place)
    {
        var bent = place + 3 * GetBend(place);
        return MathF.Sin(bent.X * 0.13f + bent.Y * 0.05f)
            + MathF.Sin(bent.Y * 0.17f - bent.X * 0.07f + 2)
            + 0.6f * MathF.Sin((bent.X + bent.Y) * 0.21f);
    }

    /// <summary>Returns the same as the shader's function "bend" at a place in the world.</summary>
    public static Vector2 GetBend(Vector2 place) =>
        new(MathF.Sin(place.Y * 0.15f), MathF.Sin(place.X * 0.14f + 1));
}
