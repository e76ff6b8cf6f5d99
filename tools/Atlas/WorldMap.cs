using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>Projects countries onto the game's world map, and leaves out details that are too small to be seen there.</summary>
static class WorldMap
{
    const double Width = 1500;

    // Longitude of the map's left edge, which runs through the Bering Strait.
    const double LeftEdge = -169.3;

    // Farther west between 50 and 65 degrees north, so that the edge does not cut through an island.
    const double LeftEdgeSouthOfTheStrait = -172;

    const double MinCornerArea = 0.6;
    const double MinIslandArea = 2;
    const double MaxStraitWidth = 60;

    // Belongs to the United States on the map, although more than MaxStraitWidth separates them.
    static readonly PointD Hawaii = ProjectToMap(new(-155.5, 19.6));

    /// <summary>Converts a border line from degrees to map coordinates, and leaves out small details.</summary>
    public static PathD ProjectLine(PathD line) =>
        LineSimplifier.Simplify(new(line.Select(ProjectToMap)), MinCornerArea);

    /// <summary>Returns the pieces of land that are large enough to be seen, the largest first.</summary>
    public static List<PathD> FindVisibleIslands(IEnumerable<PathD> coasts) =>
        [
            .. LandPolygons
                .Union(coasts.Where(coast => Math.Abs(Clipper.Area(coast)) > MinCornerArea))
                .Where(coast => Clipper.Area(coast) > MinIslandArea)
                .OrderByDescending(Clipper.Area),
        ];

    /// <summary>
    /// Returns the largest land and the islands near it. Distant ones, such as overseas territories, are left out.
    /// </summary>
    public static List<PathD> ExcludeOverseasIslands(List<PathD> islands)
    {
        var near = new List<PathD> { islands[0] };
        while (islands.Except(near).FirstOrDefault(IsNearIncludedIsland) is { } next)
            near.Add(next);
        return [.. islands.Where(near.Contains)];

        bool IsNearIncludedIsland(PathD island) =>
            island.ContainsPoint(Hawaii)
            || near.Any(land => island.Min(place => land.DistanceTo(place)) < MaxStraitWidth);
    }

    /// <summary>
    /// Returns where the country's name and icons stand on the map: at its centre or, if the coast is too close there, at the
    /// point that is farthest from the coast.
    /// </summary>
    public static PointD GetLabelPosition(PathD land)
    {
        const double enough = 0.6;
        var middle = GetCentreOfMass(land);
        var roomiest = GetGridPoints(land).MaxBy(place => GetDistanceToCoast(place, land));
        return GetDistanceToCoast(middle, land) > GetDistanceToCoast(roomiest, land) * enough
            ? middle
            : roomiest;
    }

    static IEnumerable<PointD> GetGridPoints(PathD land)
    {
        const int steps = 40;
        var box = Clipper.GetBounds(land);
        for (var x = 1; x < steps; x++)
        for (var y = 1; y < steps; y++)
            yield return new(
                box.left + (box.right - box.left) * x / steps,
                box.top + (box.bottom - box.top) * y / steps
            );
    }

    static double GetDistanceToCoast(PointD point, PathD land) =>
        land.ContainsPoint(point) ? land.DistanceTo(point) : 0;

    static PointD GetCentreOfMass(PathD land)
    {
        var (x, y, area) = (0d, 0d, 0d);
        for (var i = 0; i < land.Count; i++)
        {
            var (a, b) = (land[i], land[(i + 1) % land.Count]);
            var part = a.x * b.y - b.x * a.y;
            (x, y, area) = (x + (a.x + b.x) * part, y + (a.y + b.y) * part, area + part);
        }
        return new(x / area / 3, y / area / 3);
    }

    /// <summary>Uses the Miller projection, which enlarges polar regions less than the common Mercator projection.</summary>
    static PointD ProjectToMap(PointD degrees)
    {
        var edge = degrees.y is > 50 and < 65 ? LeftEdgeSouthOfTheStrait : LeftEdge;
        var longitude = degrees.x < edge ? degrees.x + 360 : degrees.x;
        var latitude = degrees.y * Math.PI / 180;
        return new(
            Math.Round(((longitude - LeftEdge) / 360 - 0.5) * Width, 2),
            Math.Round(
                1.25 * Math.Log(Math.Tan(Math.PI / 4 + 0.4 * latitude)) * Width / (2 * Math.PI),
                2
            )
        );
    }
}
