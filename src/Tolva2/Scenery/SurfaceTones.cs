using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// Materials that divide the ground and the land into large rounded areas in several tones, with roads between them. The areas
/// never repeat, because the graphics card calculates them from the place in the world.
/// </summary>
static class SurfaceTones
{
    /// <summary>Name of the shader's value for the ground's colour in the middle of the areas.</summary>
    public const string SecondColour = "secondColour";

    /// <summary>Name of the shader's value for the colour of the front sides of the ground's terraces.</summary>
    public const string SideColour = "sideColour";

    /// <summary>Name of the shader's value for the colour of the roads on the ground.</summary>
    public const string RoadColour = "roadColour";

    /// <summary>
    /// How far areas and roads are bent at a place, from -1 to 1 in both directions. Calculated once for both, because each sine
    /// costs time in every pixel.
    /// </summary>
    internal const string BendFunction =
        "vec2 bend(vec2 place) { return vec2(sin(place.y * 0.15), sin(place.x * 0.14 + 1.0)); }";

    /// <summary>Result of the shader's function "hills" at which the outer band of an area begins.</summary>
    const string OuterEdge = "0.375";

    /// <summary>Result of the shader's function "hills" at which the middle of an area begins.</summary>
    const string InnerEdge = "1.175";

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

    /// <summary>
    /// Returns 1 on the front side of an area, which makes the area look like a low terrace. The side lies below the place where the
    /// height passes the edge, and is as many world units high as "thickness" says.
    /// </summary>
    const string TerraceFunction = """
        float side(float height, float edge, float thickness)
        {
            float slope = dFdy(height) / dFdy(worldPosition.y);
            float depth = (edge - height) / max(slope, 0.01);
            float steepness = smoothstep(0.03, 0.12, slope);
            return steepness * step(0.0, depth) * (1.0 - smoothstep(0.8 * thickness, thickness, depth));
        }
        """;

    /// <summary>Material of the ground: terraces with groups of marks, and pale roads that wind between them.</summary>
    public static readonly Material Ground = new(
        $$"""
        uniform vec4 {{SecondColour}};
        uniform vec4 {{SideColour}};
        uniform vec4 {{RoadColour}};
        {{BendFunction}}
        {{ToneFunctions}}
        {{TerraceFunction}}
        {{Roads.ShaderFunction}}
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 place = worldPosition.xy;
            vec2 bent = bend(place);
            float height = hills(place + 3.0 * bent);
            float area = tone(height);
            float path = road(place, bent);
            float shade = max(side(height, {{OuterEdge}}, 0.4), 0.7 * side(height, {{InnerEdge}}, 0.4));
            vec4 surface = mix(mix(tint, {{SecondColour}}, area), {{SideColour}}, 0.65 * shade);
            vec4 mark = texel * (0.3 + 0.7 * area) * (1.0 - path);
            surface = surface * (1.0 - mark.a) + mark;
            return mix(surface, {{RoadColour}}, 0.6 * path);
        }
        """
    );

    /// <summary>Material of land. Its areas are hardly lighter, because dark ones looked like deep water on blue land.</summary>
    public static readonly Material Land = new(
        $$"""
        {{BendFunction}}
        {{ToneFunctions}}
        {{Roads.ShaderFunction}}
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 place = worldPosition.xy;
            vec2 bent = bend(place);
            float area = tone(hills(place * 1.3 + 40.0 + 3.0 * bent));
            float path = road(place, bent);
            vec4 pattern = texel * (1.0 - path);
            vec4 shade = mix(tint, vec4(tint.a), max(0.09 * area, 0.24 * path));
            return shade * (1.0 - pattern.a) + pattern * tint.a;
        }
        """
    );
}
