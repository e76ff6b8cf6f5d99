using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>
/// Leaves out the points of a line that nobody would miss. A border that two countries share stays the same for both,
/// since it is one line.
/// </summary>
static class LineSimplifier
{
    /// <summary>Drops points, the least one first, until each that is left makes a corner of at least this area.</summary>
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
