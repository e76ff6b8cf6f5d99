using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>Sums and differences of land. Coasts run counter-clockwise, the shores of lakes clockwise.</summary>
static class Outlines
{
    const int Digits = 4;
    const double Roundness = 0.05;

    /// <summary>One land out of many; a coast may come in either direction.</summary>
    public static PathsD Union(IEnumerable<PathD> coasts) =>
        Clipper.BooleanOp(
            ClipType.Union,
            new(coasts.Select(Anticlockwise)),
            null,
            FillRule.NonZero,
            Digits
        );

    public static PathsD Without(this PathsD lands, PathsD others) =>
        Clipper.BooleanOp(ClipType.Difference, lands, others, FillRule.NonZero, Digits);

    /// <summary>Moves every coast outwards, or inwards where the number is below zero.</summary>
    public static PathsD Grown(this PathsD lands, double by) =>
        Clipper.InflatePaths(lands, by, JoinType.Round, EndType.Polygon, 2, Digits, Roundness);

    public static PathD Largest(this PathsD lands) => lands.MaxBy(Clipper.Area)!;

    /// <summary>How many separate lands there are, lakes not counted.</summary>
    public static int CountLands(this PathsD lands) => lands.Count(Clipper.IsPositive);

    public static double Length(this PathD coast) =>
        coast.Sides().Sum(side => Distance(side.From, side.To));

    public static double DistanceTo(this PathD coast, PointD place) =>
        coast.Sides().Min(side => Distance(place, Nearest(place, side.From, side.To)));

    public static bool Surrounds(this PathD coast, PointD place) =>
        Clipper.PointInPolygon(place, coast, Digits) != PointInPolygonResult.IsOutside;

    /// <summary>The same shape with corners at equal distances.</summary>
    public static PathD WithCornersEvery(this PathD coast, double distance)
    {
        var length = coast.Length();
        var count = (int)Math.Round(length / distance);
        var spaced = new PathD(count);
        var walked = 0d;
        foreach (var (from, to) in coast.Sides())
        {
            var side = Distance(from, to);
            while (spaced.Count < count && length * spaced.Count / count <= walked + side)
                spaced.Add(Between(from, to, (length * spaced.Count / count - walked) / side));
            walked += side;
        }
        return spaced;
    }

    static IEnumerable<(PointD From, PointD To)> Sides(this PathD coast) =>
        coast.Select((place, i) => (place, coast[(i + 1) % coast.Count]));

    static PathD Anticlockwise(PathD coast) =>
        Clipper.IsPositive(coast) ? coast : Clipper.ReversePath(coast);

    static double Distance(PointD a, PointD b) =>
        Math.Sqrt((b.x - a.x) * (b.x - a.x) + (b.y - a.y) * (b.y - a.y));

    static PointD Between(PointD a, PointD b, double part) =>
        new(a.x + (b.x - a.x) * part, a.y + (b.y - a.y) * part);

    static PointD Nearest(PointD place, PointD from, PointD to)
    {
        var (x, y) = (to.x - from.x, to.y - from.y);
        if (x == 0 && y == 0)
            return from;
        var along = ((place.x - from.x) * x + (place.y - from.y) * y) / (x * x + y * y);
        return Between(from, to, Math.Clamp(along, 0, 1));
    }
}
