namespace Tolva2.Geometry;

/// <summary>Turns the few corners of a country's outline into the smooth border of an arena.</summary>
public static class CountrySmoother
{
    const float StepAlongOutline = 0.0015f;

    /// <summary>Returns 667 points of a closed cubic B-spline, whose control points are the corners.</summary>
    public static Vector2[] Smooth(ReadOnlySpan<Vector2> corners)
    {
        var ring = new List<Vector2>(667);
        // Do not replace this sum with a product: its rounding errors decide how many points there are.
        for (var along = 0f; along < 1; along += StepAlongOutline)
            ring.Add(GetSplinePoint(corners, along * corners.Length));
        return [.. ring];
    }

    /// <summary>Returns the outline moved outwards by the distance. Its points must run counter-clockwise.</summary>
    public static Vector2[] Expand(ReadOnlySpan<Vector2> outline, float distance)
    {
        var grown = new Vector2[outline.Length];
        for (var i = 0; i < outline.Length; i++)
        {
            var along =
                outline[(i + 1) % outline.Length]
                - outline[(i + outline.Length - 1) % outline.Length];
            grown[i] = outline[i] + Vector2.Normalize(new(along.Y, -along.X)) * distance;
        }
        return grown;
    }

    static Vector2 GetSplinePoint(ReadOnlySpan<Vector2> corners, float splinePosition)
    {
        var first = (int)splinePosition;
        var t = splinePosition - first;
        var rest = 1 - t;
        return (
                corners[first % corners.Length] * (rest * rest * rest)
                + corners[(first + 1) % corners.Length] * (3 * t * t * t - 6 * t * t + 4)
                + corners[(first + 2) % corners.Length] * (-3 * t * t * t + 3 * t * t + 3 * t + 1)
                + corners[(first + 3) % corners.Length] * (t * t * t)
            ) / 6;
    }
}
