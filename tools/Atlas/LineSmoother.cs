using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>
/// Smooths lines of the world map, so that they look good when the player zooms in. The ends of a line stay in place, because
/// other lines start there. A closed line keeps its area, so that small islands do not vanish.
/// </summary>
static class LineSmoother
{
    const double MinBayArea = 1;
    const double MinBendArea = 0.15;
    const int SmoothingPasses = 2;

    public static PathD Round(PathD line)
    {
        var isRing = line[0] == line[^1];
        var round = LineSimplifier.Simplify(line, MinBayArea);
        for (var i = 0; i < SmoothingPasses; i++)
            round = CutCorners(round, isRing);
        round = LineSimplifier.Simplify(round, MinBendArea);
        return isRing ? ScaleArea(round, Clipper.Area(line) / Clipper.Area(round)) : round;
    }

    /// <summary>Cuts off all corners by keeping only the middle half of each side.</summary>
    static PathD CutCorners(PathD line, bool isClosed)
    {
        var cut = new PathD();
        foreach (var (from, to) in line.Zip(line.Skip(1)))
            cut.AddRange([GetQuarterPoint(from, to), GetQuarterPoint(to, from)]);
        if (isClosed)
            cut.Add(cut[0]);
        else
            (cut[0], cut[^1]) = (line[0], line[^1]);
        return cut;
    }

    static PointD GetQuarterPoint(PointD from, PointD to) =>
        new(0.75 * from.x + 0.25 * to.x, 0.75 * from.y + 0.25 * to.y);

    static PathD ScaleArea(PathD outline, double factor)
    {
        var (middle, scale) = (Clipper.GetBounds(outline).MidPoint(), Math.Sqrt(factor));
        return new(
            outline.Select(point => new PointD(
                middle.x + (point.x - middle.x) * scale,
                middle.y + (point.y - middle.y) * scale
            ))
        );
    }
}
