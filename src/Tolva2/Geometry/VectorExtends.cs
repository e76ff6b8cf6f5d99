namespace Tolva2.Geometry;

/// <summary>Rings of points: a circle, a cone, and land seen from afar. The calls with a buffer allocate nothing.</summary>
public static class VectorExtends
{
    const float MaxCircleEdge = 0.12f;
    const int MinCirclePoints = 15;
    const int ConePointsPerStep = 96;
    const float ConeStep = 5;

    /// <summary>A buffer for a circle; below 1 the quality follows the radius.</summary>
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

    /// <summary>Fills the buffer clockwise from the right; the first point is not repeated.</summary>
    public static void GetCirclePointsNonAlloc(Span<Vector2> points, Vector2 centre, float radius)
    {
        for (var i = 0; i < points.Length; i++)
            points[i] = centre + radius * GetDirection(MathF.Tau * (1 - (float)i / points.Length));
    }

    /// <summary>A buffer for a cone, and how many edges its far arc has; below 1 a quality follows its radius.</summary>
    public static (Vector2[] Points, int OuterQuality) GetArrayForConePoints(
        float innerOffset,
        float outerRadius,
        int innerQuality = 0,
        int outerQuality = 0
    )
    {
        var inner = innerQuality >= 1 ? innerQuality : GetPointCount(innerOffset);
        var outer = outerQuality >= 1 ? outerQuality : GetPointCount(outerRadius);
        // Both ends of the arc, and between them at least the tip.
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
    /// Fills the buffer with a cone that opens towards the direction. Its tip lies behind the position; where there is room
    /// for more than that one inner point, they go round the position instead of meeting in the tip.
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

    /// <summary>Outlines without islands and bends that are smaller than the detail.</summary>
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
