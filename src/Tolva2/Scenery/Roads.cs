namespace Tolva2.Scenery;

/// <summary>
/// Roads that wind across the whole arena. They are much narrower than trails, so that players do not confuse them. The graphics
/// card calculates them from the place in the world, with the same formula as <see cref="GetDistances"/>.
/// </summary>
static class Roads
{
    /// <summary>Distance between two roads that run in the same direction, in world units.</summary>
    public const float SpacingX = 31;
    public const float SpacingY = 25;

    /// <summary>Distances between neighbouring crossroads.</summary>
    public static readonly Vector2 Spacing = new(SpacingX, SpacingY);

    /// <summary>
    /// GLSL function that returns 1 on a road and 0 beside it. "bend" is the result of <see cref="SurfaceTones.BendFunction"/>.
    /// </summary>
    public static readonly string ShaderFunction = FormattableString.Invariant(
        $$"""
        float road(vec2 place, vec2 bend)
        {
            vec2 bent = place + 3.6 * bend;
            vec2 spacing = vec2({{SpacingX}}.0, {{SpacingY}}.0);
            vec2 across = mod(bent, spacing) - 0.5 * spacing;
            vec2 squares = across * across;
            return 1.0 - smoothstep(0.035, 0.06, min(squares.x, squares.y));
        }
        """
    );

    /// <summary>
    /// Returns the distances from the nearest road that runs up and down, and from the nearest one that runs from left to right.
    /// </summary>
    public static Vector2 GetDistances(Vector2 place)
    {
        var bentX = place.X + 3.6f * MathF.Sin(place.Y * 0.15f);
        var bentY = place.Y + 3.6f * MathF.Sin(place.X * 0.14f + 1);
        return new(GetDistance(bentX, SpacingX), GetDistance(bentY, SpacingY));
    }

    /// <summary>Returns the number of the crossroads near this place, counted from the origin to the right and upwards.</summary>
    public static (int X, int Y) GetCrossroads(Vector2 place) =>
        ((int)MathF.Floor(place.X / SpacingX), (int)MathF.Floor(place.Y / SpacingY));

    /// <summary>
    /// Returns the place that lies this far from a crossroads, measured along the winding roads. See
    /// <see cref="GetCrossroads"/> for the numbers of crossroads.
    /// </summary>
    public static Vector2 GetPlace((int X, int Y) crossroads, Vector2 offset)
    {
        var bent = new Vector2(crossroads.X + 0.5f, crossroads.Y + 0.5f) * Spacing + offset;
        var place = bent;
        // The place appears on both sides of the formula. Each step brings it nearer.
        for (var i = 0; i < 8; i++)
        {
            place.X = bent.X - 3.6f * MathF.Sin(place.Y * 0.15f);
            place.Y = bent.Y - 3.6f * MathF.Sin(place.X * 0.14f + 1);
        }
        return place;
    }

    static float GetDistance(float position, float spacing) =>
        MathF.Abs(position - MathF.Floor(position / spacing) * spacing - spacing / 2);
}
