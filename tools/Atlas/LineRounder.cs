using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>
/// Makes a line of the map as smooth as it is seen from near. Its ends stay, since other lines begin there; a ring has none, and
/// keeps its area, or small islands would be lost.
/// </summary>
static class LineRounder
{
    const double SmallestBay = 1;
    const double SmallestBend = 0.15;
    const int Cuts = 2;

    public static PathD Round(PathD line)
    {
        var isRing = line[0] == line[^1];
        var round = LineThinner.Thin(line, SmallestBay);
        for (var i = 0; i < Cuts; i++)
            round = CutCorners(round, isRing);
        round = LineThinner.Thin(round, SmallestBend);
        return isRing ? Grown(round, Clipper.Area(line) / Clipper.Area(round)) : round;
    }

    /// <summary>Leaves the middle half of each side.</summary>
    static PathD CutCorners(PathD line, bool isRing)
    {
        var cut = new PathD();
        foreach (var (from, to) in line.Zip(line.Skip(1)))
            cut.AddRange([QuarterWay(from, to), QuarterWay(to, from)]);
        if (isRing)
            cut.Add(cut[0]);
        else
            (cut[0], cut[^1]) = (line[0], line[^1]);
        return cut;
    }

    static PointD QuarterWay(PointD from, PointD to) =>
        new(0.75 * from.x + 0.25 * to.x, 0.75 * from.y + 0.25 * to.y);

    static PathD Grown(PathD ring, double by)
    {
        var (middle, scale) = (Clipper.GetBounds(ring).MidPoint(), Math.Sqrt(by));
        return new(
            ring.Select(point => new PointD(
                middle.x + (point.x - middle.x) * scale,
                middle.y + (point.y - middle.y) * scale
            ))
        );
    }
}
