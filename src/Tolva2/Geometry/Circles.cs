namespace Tolva2.Geometry;

public static class Circles
{
    /// <summary>Spacing for the border of land. It puts the points about half a world unit apart.</summary>
    const float LandSpacing = 0.08f;

    /// <summary>
    /// Returns the outline of a circle, counter-clockwise. The spacing is divided by the radius to get a fraction of a full
    /// turn, so two points are 2π times the spacing apart.
    /// </summary>
    public static Vector2[] MakeOutline(Vector2 centre, float radius, float spacing = LandSpacing)
    {
        var step = spacing / radius;
        var points = new Vector2[Math.Max(0, (int)(1 / step + 1))];
        for (var i = 0; i < points.Length; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 1) * step * MathF.Tau);
            points[i] = centre + radius * new Vector2(cos, sin);
        }
        return points;
    }
}
