namespace Tolva2.Geometry;

public static class Circles
{
    /// <summary>The points of land stand half a unit apart.</summary>
    const float LandSpacing = 0.08f;

    /// <summary>
    /// A circle as an outline. The spacing is that of the points along the circle in full turns; the first point stands one
    /// step past the angle 0.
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
