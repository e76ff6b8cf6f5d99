namespace Tolva2.Scenery;

/// <summary>
/// Rivers that flow from the top of the arena to the bottom. The graphics card calculates them from the place
/// in the world, with the same formula as <see cref="GetDistance"/>.
/// </summary>
static class Rivers
{
    /// <summary>Distance between two rivers, in world units.</summary>
    public const float Spacing = 62;

    /// <summary>Distance between two bridges over the same river, in world units.</summary>
    public const float BridgeSpacing = 25;

    /// <summary>How far <see cref="SurfaceTones.GetBend"/> moves rivers and bridges at most, in world units.</summary>
    public const float BendDistance = 3.6f;

    /// <summary>Distance from the middle of a river to the outer edge of its bank, in world units.</summary>
    public const float HalfWidth = 3.5f;

    /// <summary>
    /// GLSL function that draws a river and its banks over a surface, and bridges with short paths at both ends. "bend" is the result of
    /// <see cref="SurfaceTones.BendFunction"/>. "across", "beyond" and "along" are distances from the middle of the river, from its
    /// water, and from the middle of the bridge.
    /// </summary>
    public static readonly string ShaderFunction = FormattableString.Invariant(
        $$"""
        vec4 river(vec4 surface, vec2 place, vec2 bend, vec4 water, vec4 bank)
        {
            float bentX = place.x + {{BendDistance}} * bend.x + 5.0 * sin(place.y * 0.07);
            float across = mod(bentX + 0.5 * {{Spacing}}.0, {{Spacing}}.0) - 0.5 * {{Spacing}}.0;
            float beyond = abs(across) - 2.4 - 0.4 * sin(place.y * 0.31);
            float along = mod(place.y + {{BendDistance}} * bend.y, {{BridgeSpacing}}.0) - 0.5 * {{BridgeSpacing}}.0;
            vec4 shade = vec4(water.rgb * vec3(0.7, 0.88, 0.95), 1.0);
            float pathWidth = 0.95 * sqrt(max(1.0 - 0.35 * beyond, 0.0)) - 0.03;
            surface = mix(surface, bank, smoothstep(-0.03, 0.03, pathWidth - abs(along)));
            surface = mix(surface, bank, 1.0 - smoothstep(0.6, 0.7, beyond));
            surface = mix(surface, mix(shade, water, smoothstep(-2.0, -1.9, across)), 1.0 - smoothstep(-0.05, 0.05, beyond));
            float onBridge = 1.0 - smoothstep(0.9, 1.0, beyond);
            vec4 deck = mix(bank, vec4(0.87, 0.68, 0.48, 1.0), 0.55);
            surface = mix(surface, vec4(deck.rgb * 0.8, 1.0), onBridge * (1.0 - smoothstep(1.0, 1.05, abs(along + 0.45))));
            deck.rgb *= 1.0 - 0.07 * step(0.5, fract(across * 0.7));
            return mix(surface, deck, onBridge * (1.0 - smoothstep(1.0, 1.05, abs(along))));
        }
        """
    );

    /// <summary>Returns the distance from the middle of the nearest river.</summary>
    public static float GetDistance(Vector2 place)
    {
        var bend = BendDistance * SurfaceTones.GetBend(place).X;
        var x = place.X + bend + 5 * MathF.Sin(place.Y * 0.07f);
        return MathF.Abs(x - MathF.Round(x / Spacing) * Spacing);
    }
}
