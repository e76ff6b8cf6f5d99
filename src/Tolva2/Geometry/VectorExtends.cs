namespace Tolva2.Geometry;

/// <summary>Creates and simplifies outlines. Methods with NonAlloc in their names fill an array of the caller.</summary>
public static class VectorExtends
{
    const float MaxCircleEdge = 0.12f;
    const int MinCirclePoints = 15;
    const int ConePointsPerStep = 96;
    const float ConeStep = 5;

    /// <summary>
    /// Returns an empty array for the points of a circle. The quality is their number; 0 chooses it by the radius.
    /// </summary>
    public static Vector2[] GetArrayForCirclePoints(float radius, int quality = 0) =>
        new Vector2[
            quality >= 1
                ? quality
                : Math.Max(MinCirclePoints, (int)MathF.Ceiling(radius / MaxCircleEdge + 1))
        ];

    public static Vector2[] GetCirclePoints(Vector2 centre, float radius, int quality = 0)
    {
        var points = GetArrayForCirclePoints(radius, quality);
        GetCirclePointsNonAlloc(points, centre, radius);
        return points;
    }

    /// <summary>Fills the array with points on a circle, clockwise, beginning with the rightmost one.</summary>
    public static void GetCirclePointsNonAlloc(Span<Vector2> points, Vector2 centre, float radius)
    {
        for (var i = 0; i < points.Length; i++)
            points[i] = centre + radius * GetDirection(MathF.Tau * (1 - (float)i / points.Length));
    }

    /// <summary>
    /// Returns an empty array for the points of a cone, and the number of edges in its outer arc. The quality is the number of
    /// points of an arc; 0 chooses it by the radius.
    /// </summary>
    public static (Vector2[] Points, int OuterQuality) GetArrayForConePoints(
        float innerOffset,
        float outerRadius,
        int innerQuality = 0,
        int outerQuality = 0
    )
    {
        var inner = innerQuality >= 1 ? innerQuality : GetPointCount(innerOffset);
        var outer = outerQuality >= 1 ? outerQuality : GetPointCount(outerRadius);
        // The outer arc has one point more than edges, and the tip needs another point.
        return (new Vector2[outer + Math.Max(inner, 2)], outer);

        static int GetPointCount(float radius) =>
            (int)MathF.Ceiling(radius / ConeStep) * ConePointsPerStep;
    }

    public static Vector2[] GetConePoints(
        Vector2 position,
        Vector2 direction,
        float angleDegrees,
        float innerOffset,
        float outerRadius,
        int innerQuality = 0,
        int outerQuality = 0
    )
    {
        var cone = GetArrayForConePoints(innerOffset, outerRadius, innerQuality, outerQuality);
        GetConePointsNonAlloc(cone, position, direction, angleDegrees, innerOffset, outerRadius);
        return cone.Points;
    }

    /// <summary>
    /// Fills the array with a cone that opens in the given direction. Its tip lies behind the position, by the inner offset. If
    /// the array has room for more inner points than the tip, they form an arc around the position instead.
    /// </summary>
    public static void GetConePointsNonAlloc(
        (Vector2[] Points, int OuterQuality) cone,
        Vector2 position,
        Vector2 direction,
        float angleDegrees,
        float innerOffset,
        float outerRadius
    )
    {
        var (points, outer) = cone;
        var inner = points.Length - outer;
        direction = direction.NormalizedOrZero();
        var tip = position - direction * innerOffset;
        var middle = MathF.Atan2(direction.Y, direction.X);
        var half = angleDegrees / Maths.DegreesPerRadian / 2;

        for (var i = 0; i <= outer && i < points.Length; i++)
            points[i] =
                tip
                + (innerOffset + outerRadius) * GetDirection(middle - half + 2 * half * i / outer);
        if (inner == 2)
        {
            points[^1] = tip;
            return;
        }
        for (var i = 1; i < inner; i++)
            points[outer + i] =
                position
                + innerOffset
                    * GetDirection(middle + MathF.PI - half + (MathF.Tau + 2 * half) * i / inner);
    }

    /// <summary>Removes points close to the previous one, and outlines that then have fewer than four points.</summary>
    public static Vector2[][] SimplifyOutlines(
        this IEnumerable<Vector2[]> outlines,
        float minDistance
    )
    {
        return [.. outlines.Select(Simplify).Where(outline => outline.Length > 3)];

        Vector2[] Simplify(Vector2[] outline)
        {
            var kept = new List<Vector2>();
            foreach (var point in outline)
                if (kept is [] || Vector2.Distance(kept[^1], point) > minDistance)
                    kept.Add(point);
            return [.. kept];
        }
    }

    static Vector2 GetDirection(float radians)
    {
        var (sin, cos) = MathF.SinCos(radians);
        return new(cos, sin);
    }
}
