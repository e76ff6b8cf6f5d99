using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Rings of points, counter-clockwise, about the middle.</summary>
public static class Rings
{
    const int PointsInCorner = 6;

    public static Vector2[] Box(float width, float height, float corner)
    {
        var ring = new Vector2[PointsInCorner * 4];
        var inner = new Vector2(width, height) / 2 - new Vector2(corner);
        for (var i = 0; i < ring.Length; i++)
        {
            var quarter = i / PointsInCorner;
            var angle = (quarter + i % PointsInCorner / (PointsInCorner - 1f)) * 90;
            var side = new Vector2(quarter is 0 or 3 ? 1 : -1, quarter < 2 ? 1 : -1);
            ring[i] = inner * side + Maths.Direction(angle) * corner;
        }
        return ring;
    }

    public static Vector2[] Ellipse(Vector2 centre, float radiusX, float radiusY, int points = 20)
    {
        var ring = new Vector2[points];
        for (var i = 0; i < points; i++)
            ring[i] = centre + Maths.Direction(i * 360f / points) * new Vector2(radiusX, radiusY);
        return ring;
    }
}
