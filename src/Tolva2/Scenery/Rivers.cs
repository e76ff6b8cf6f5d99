namespace Tolva2.Scenery;

/// <summary>
/// Rivers that flow from the top of the arena to the bottom, and paths that lead from river to river over bridges. The graphics
/// card calculates both from the place in the world, with the same formulas as the methods below.
/// </summary>
static class Rivers
{
    /// <summary>Distance between two rivers, in world units.</summary>
    public const float Spacing = 62;

    /// <summary>Distance between two paths, and so between two bridges over the same river, in world units.</summary>
    public const float BridgeSpacing = 25;

    /// <summary>How far <see cref="SurfaceTones.GetBend"/> moves paths at most, in world units.</summary>
    public const float BendDistance = 3.6f;

    /// <summary>Distance from the middle of a river to the outer edge of its bank, in world units.</summary>
    public const float HalfWidth = 3.5f;

    /// <summary>Distance from the middle of a path to its edge, in world units.</summary>
    public const float PathHalfWidth = 0.55f;

    /// <summary>How far the bends of a river reach to the left and right, in world units. Bridges stand at the outermost places.</summary>
    const float Winding = 6;

    /// <summary>Half a bend lies between two bridges, so that the river flows straight down below each of them.</summary>
    const float WindingPerUnit = MathF.PI / BridgeSpacing;

    /// <summary>
    /// GLSL function that draws the paths, a river and its banks over a surface. "bend" is the result of
    /// <see cref="SurfaceTones.BendFunction"/>. "across", "beyond" and "aside" are distances from the middle of the river, from its
    /// water, and from the middle of the path.
    /// </summary>
    public static readonly string ShaderFunction = FormattableString.Invariant(
        $$"""
        vec4 river(vec4 surface, vec2 place, vec2 bend, vec4 water, vec4 bank)
        {
            float row = place.y + {{BendDistance}} * bend.y;
            float bentX = place.x + {{Winding}}.0 * sin(row * {{WindingPerUnit}}) + 4.0 * sin(place.y * 0.03);
            float across = mod(bentX + 0.5 * {{Spacing}}.0, {{Spacing}}.0) - 0.5 * {{Spacing}}.0;
            float beyond = abs(across) - 2.4 - 0.4 * sin(place.y * 0.31);
            float aside = mod(row, {{BridgeSpacing}}.0) - 0.5 * {{BridgeSpacing}}.0;
            float pathWidth = {{PathHalfWidth}} + 0.08 * sin(place.x * 1.3) + 0.45 * clamp(1.6 - 0.5 * beyond, 0.0, 1.0);
            vec4 shade = vec4(water.rgb * vec3(0.7, 0.88, 0.95), 1.0);
            vec4 path = mix(bank, surface, 0.2 + 0.4 * smoothstep(-0.16, -0.12, aside - pathWidth));
            surface = mix(surface, path, smoothstep(-0.03, 0.03, pathWidth - abs(aside)));
            surface = mix(surface, bank, 1.0 - smoothstep(0.6, 0.7, beyond));
            return mix(surface, mix(shade, water, smoothstep(-2.0, -1.9, across)), 1.0 - smoothstep(-0.05, 0.05, beyond));
        }
        """
    );

    /// <summary>Returns the distance from the middle of the nearest river.</summary>
    public static float GetDistance(Vector2 place) =>
        GetDistanceFromMultiple(place.X + GetWinding(place), Spacing);

    /// <summary>Returns how far above or below the middle of the nearest path a place is.</summary>
    public static float GetPathDistance(Vector2 place) =>
        GetDistanceFromMultiple(GetRow(place) - BridgeSpacing / 2, BridgeSpacing);

    /// <summary>Returns the middles of all bridges in an area, and the directions of their paths in degrees.</summary>
    public static IEnumerable<(Vector2 Middle, float Degrees)> GetBridges(Bounds area)
    {
        for (var y = MathF.Floor(area.Min.Y / BridgeSpacing); y * BridgeSpacing < area.Max.Y; y++)
        for (var x = MathF.Floor(area.Min.X / Spacing); x * Spacing < area.Max.X + Spacing; x++)
        {
            var straightPlace = new Vector2(x * Spacing, (y + 0.5f) * BridgeSpacing);
            var middle = straightPlace;
            // The place appears on both sides of the formula. Each step brings it nearer.
            for (var i = 0; i < 8; i++)
            {
                var bend = BendDistance * SurfaceTones.GetBend(middle).Y;
                middle = straightPlace - new Vector2(GetWinding(middle), bend);
            }
            var reach = new Vector2(HalfWidth, 0);
            var rise = GetRow(middle - reach) - GetRow(middle + reach);
            yield return (middle, float.RadiansToDegrees(MathF.Atan2(rise, 2 * HalfWidth)));
        }
    }

    /// <summary>Returns the height at which a place would be if its path were straight.</summary>
    static float GetRow(Vector2 place) => place.Y + BendDistance * SurfaceTones.GetBend(place).Y;

    static float GetWinding(Vector2 place) =>
        Winding * MathF.Sin(GetRow(place) * WindingPerUnit) + 4 * MathF.Sin(place.Y * 0.03f);

    static float GetDistanceFromMultiple(float value, float factor) =>
        MathF.Abs(value - MathF.Round(value / factor) * factor);
}
