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

    /// <summary>
    /// How far areas and roads are bent at a place, from -1 to 1 in both directions. Calculated once for both, because each sine
    /// costs time in every pixel.
    /// </summary>
    internal const string BendFunction =
        "vec2 bend(vec2 place) { return vec2(sin(place.y * 0.15), sin(place.x * 0.14 + 1.0)); }";

    /// <summary>
    /// "hills" returns a smooth height from -2.6 to 2.6. Its waves have unrelated lengths, which keeps the areas irregular. "tone"
    /// returns 0 between the areas, 0.5 in their outer band, and 1 in their middle.
    /// </summary>
    internal const string ToneFunctions = """
        float hills(vec2 bent)
        {
            return sin(bent.x * 0.13 + bent.y * 0.05) + sin(bent.y * 0.17 - bent.x * 0.07 + 2.0)
                + 0.6 * sin((bent.x + bent.y) * 0.21);
        }
        float tone(float height)
        {
            return 0.5 * (smoothstep(0.35, 0.4, height) + smoothstep(1.15, 1.2, height));
        }
        """;

    /// <summary>Material of the ground. Its marks are fainter between the areas, and its roads are hardly darker.</summary>
    public static readonly Material Ground = new(
        $$"""
        uniform vec4 {{SecondColour}};
        {{BendFunction}}
        {{ToneFunctions}}
        {{Roads.ShaderFunction}}
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 place = worldPosition.xy;
            vec2 bent = bend(place);
            float area = tone(hills(place + 3.0 * bent));
            float path = road(place, bent);
            vec4 mark = texel * (0.55 + 0.45 * area) * (1.0 - path);
            vec4 surface = mix(tint, {{SecondColour}}, area) * (1.0 - mark.a) + mark;
            return vec4(surface.rgb * (1.0 - path * vec3(0.035, 0.05, 0.08)), surface.a);
        }
        """
    );

    /// <summary>
    /// Material of land. Its pattern is fainter in the areas, which are darker. The valleys far from them and the roads are lighter.
    /// </summary>
    public static readonly Material Land = new(
        $$"""
        {{BendFunction}}
        {{ToneFunctions}}
        {{Roads.ShaderFunction}}
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 place = worldPosition.xy;
            vec2 bent = bend(place);
            float height = hills(place * 1.3 + 40.0 + 3.0 * bent);
            float area = tone(height);
            float path = road(place, bent);
            float light = max(0.13 * smoothstep(0.7, 0.75, -height), 0.22 * path);
            vec4 pattern = texel * (0.7 - 0.4 * area) * (1.0 - path);
            vec3 dark = tint.rgb * mix(vec3(1.0), tint.rgb, 0.3 * area);
            vec4 shade = vec4(mix(dark, vec3(tint.a), light), tint.a);
            return shade * (1.0 - pattern.a) + pattern * tint.a;
        }
        """
    );
}
