using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>
/// Removes points that hardly change a line. A border between two countries is a single line, so it stays the same for both.
/// </summary>
static class LineSimplifier
{
    /// <summary>
    /// Removes the least important point again and again, until each point forms a triangle of at least this area with the points
    /// beside it.
    /// </summary>
    public static PathD Simplify(PathD line, double minCornerArea)
    {
        var points = new List<PointD>(line);
        var isClosed = line[0] == line[^1];
        while (points.Count > (isClosed ? 4 : 2))
        {
            var (least, corner) = (0, double.MaxValue);
            for (var i = 1; i < points.Count - 1; i++)
            {
                var area = GetTriangleArea(points[i - 1], points[i], points[i + 1]);
                if (area < corner)
                    (least, corner) = (i, area);
            }
            if (corner >= minCornerArea)
                break;
            points.RemoveAt(least);
        }
        return new(points);
    }

    static double GetTriangleArea(PointD a, PointD b, PointD c) =>
        Math.Abs((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x)) / 2;
}
