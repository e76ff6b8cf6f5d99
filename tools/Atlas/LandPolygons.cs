using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>Combines and measures outlines of land. Coasts run counter-clockwise, and shores of lakes clockwise.</summary>
static class LandPolygons
{
    const int DecimalDigits = 4;
    const double ArcTolerance = 0.05;

    /// <summary>Merges lands that touch or overlap. Their coasts may run in either direction.</summary>
    public static PathsD Union(IEnumerable<PathD> coasts) =>
        Clipper.BooleanOp(
            ClipType.Union,
            new(coasts.Select(ToCounterClockwise)),
            null,
            FillRule.NonZero,
            DecimalDigits
        );

    public static PathsD Subtract(this PathsD lands, PathsD others) =>
        Clipper.BooleanOp(ClipType.Difference, lands, others, FillRule.NonZero, DecimalDigits);

    /// <summary>Moves all coasts outwards by this distance, or inwards if it is negative.</summary>
    public static PathsD Expand(this PathsD lands, double distance) =>
        Clipper.InflatePaths(
            lands,
            distance,
            JoinType.Round,
            EndType.Polygon,
            2,
            DecimalDigits,
            ArcTolerance
        );

    public static PathD GetLargestLand(this PathsD lands) => lands.MaxBy(Clipper.Area)!;

    /// <summary>Returns the number of separate lands. Lakes do not count.</summary>
    public static int CountLands(this PathsD lands) => lands.Count(Clipper.IsPositive);

    public static double Length(this PathD coast) =>
        coast.GetEdges().Sum(side => Distance(side.From, side.To));

    public static double DistanceTo(this PathD coast, PointD point) =>
        coast
            .GetEdges()
            .Min(side => Distance(point, GetNearestPointOnEdge(point, side.From, side.To)));

    public static bool ContainsPoint(this PathD coast, PointD point) =>
        Clipper.PointInPolygon(point, coast, DecimalDigits) != PointInPolygonResult.IsOutside;

    /// <summary>Returns the same shape with points at equal distances along the coast.</summary>
    public static PathD Resample(this PathD coast, double spacing)
    {
        var length = coast.Length();
        var count = (int)Math.Round(length / spacing);
        var spaced = new PathD(count);
        var walked = 0d;
        foreach (var (from, to) in coast.GetEdges())
        {
            var side = Distance(from, to);
            while (spaced.Count < count && length * spaced.Count / count <= walked + side)
                spaced.Add(Lerp(from, to, (length * spaced.Count / count - walked) / side));
            walked += side;
        }
        return spaced;
    }

    static IEnumerable<(PointD From, PointD To)> GetEdges(this PathD coast) =>
        coast.Select((place, i) => (place, coast[(i + 1) % coast.Count]));

    static PathD ToCounterClockwise(PathD coast) =>
        Clipper.IsPositive(coast) ? coast : Clipper.ReversePath(coast);

    static double Distance(PointD a, PointD b) =>
        Math.Sqrt((b.x - a.x) * (b.x - a.x) + (b.y - a.y) * (b.y - a.y));

    static PointD Lerp(PointD a, PointD b, double fraction) =>
        new(a.x + (b.x - a.x) * fraction, a.y + (b.y - a.y) * fraction);

    static PointD GetNearestPointOnEdge(PointD point, PointD from, PointD to)
    {
        var (x, y) = (to.x - from.x, to.y - from.y);
        if (x == 0 && y == 0)
            return from;
        var along = ((point.x - from.x) * x + (point.y - from.y) * y) / (x * x + y * y);
        return Lerp(from, to, Math.Clamp(along, 0, 1));
    }
}
