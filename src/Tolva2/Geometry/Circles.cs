namespace Tolva2.Geometry;

public static class Circles
{
    /// <summary>The points of land are half a world unit apart, which is 2π times this value.</summary>
    const float LandSpacing = 0.08f;

    /// <summary>Returns the outline of a circle, counter-clockwise. Two points are 2π times the spacing apart.</summary>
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
