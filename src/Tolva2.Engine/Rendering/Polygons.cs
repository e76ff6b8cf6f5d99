namespace Tolva2.Engine;

/// <summary>Makes outlines of simple shapes, as points in counter-clockwise order. A box has its centre at (0, 0).</summary>
public static class Polygons
{
    const int PointsInCorner = 6;

    public static Vector2[] Box(float width, float height, float cornerRadius)
    {
        var ring = new Vector2[PointsInCorner * 4];
        var inner = new Vector2(width, height) / 2 - new Vector2(cornerRadius);
        for (var i = 0; i < ring.Length; i++)
        {
            var quarter = i / PointsInCorner;
            var angle = (quarter + i % PointsInCorner / (PointsInCorner - 1f)) * 90;
            var side = new Vector2(quarter is 0 or 3 ? 1 : -1, quarter < 2 ? 1 : -1);
            ring[i] = inner * side + Maths.Direction(angle) * cornerRadius;
        }
        return ring;
    }

    public static Vector2[] Ellipse(
        Vector2 centre,
        float radiusX,
        float radiusY,
        int pointCount = 20
    )
    {
        var ring = new Vector2[pointCount];
        for (var i = 0; i < pointCount; i++)
            ring[i] =
                centre + Maths.Direction(i * 360f / pointCount) * new Vector2(radiusX, radiusY);
        return ring;
    }
}
