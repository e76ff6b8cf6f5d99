using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// Materials that divide the ground and the land into large rounded areas in three tones. The areas never repeat, because the
/// graphics card calculates them from the place in the world.
/// </summary>
static class SurfaceTones
{
    /// <summary>Name of the shader's value for the ground's colour in the middle of the areas.</summary>
    public const string SecondColour = "secondColour";

    /// <summary>
    /// Returns 0 between the areas, 0.5 in their outer band, and 1 in their middle. The waves have unrelated lengths, which keeps
    /// the areas irregular.
    /// </summary>
    const string ToneFunction = """
        float tone(vec2 place)
        {
            vec2 bent = place + vec2(2.6 * sin(place.y * 0.23), 2.2 * sin(place.x * 0.19 + 1.0));
            float height = sin(bent.x * 0.13 + bent.y * 0.05) + sin(bent.y * 0.17 - bent.x * 0.07 + 2.0)
                + 0.6 * sin((bent.x + bent.y) * 0.21);
            return 0.5 * (smoothstep(0.35, 0.4, height) + smoothstep(1.15, 1.2, height));
        }
        """;

    /// <summary>Material of the ground. Its marks are fainter between the areas.</summary>
    public static readonly Material Ground = new(
        $$"""
        uniform vec4 {{SecondColour}};
        {{ToneFunction}}
        vec4 colour(vec4 texel, vec4 tint)
        {
            float area = tone(worldPosition.xy);
            vec4 mark = texel * (0.55 + 0.45 * area);
            return mix(tint, {{SecondColour}}, area) * (1.0 - mark.a) + mark;
        }
        """
    );

    /// <summary>Material of land. Its pattern is fainter in the areas, which are a little darker.</summary>
    public static readonly Material Land = new(
        $$"""
        {{ToneFunction}}
        vec4 colour(vec4 texel, vec4 tint)
        {
            float area = tone(worldPosition.xy * 1.3 + 40.0);
            vec4 pattern = texel * (0.7 - 0.4 * area);
            vec4 shade = vec4(tint.rgb * (1.0 - 0.11 * area), tint.a);
            return shade * (1.0 - pattern.a) + pattern * tint.a;
        }
        """
    );
}
