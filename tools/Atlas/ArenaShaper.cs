using System.Numerics;
using Clipper2Lib;
using Tolva2.Geometry;

namespace Tolva2.Atlas;

/// <summary>
/// Makes a country that one can run about in: its largest land, without inlets and necks that are too narrow for that.
/// </summary>
static class ArenaShaper
{
    const double ArenaArea = 17000;
    const double CornerSpacing = 4;

    // As wide as the player meets them. A small country is played smaller than it is stored.
    const double MinInletWidth = 3;
    const double MinNeckWidth = 6;

    const double WallDistance = 1;

    /// <summary>The corners that steer the smooth outline, around the origin.</summary>
    public static PathD MakeArenaCorners(IEnumerable<PathD> lands, double scaleInGame)
    {
        var land = LandPolygons.Union(lands).GetLargestLand();
        land = Clipper.ScalePath(land, Math.Sqrt(ArenaArea / Clipper.Area(land)));
        var (inlet, neck) = (MinInletWidth / scaleInGame, MinNeckWidth / scaleInGame);
        land = FillInlets(land, inlet);
        // Smoothing narrows both again, by more where the coast is rugged.
        for (var margin = 1.05; ; margin += 0.05)
        {
            var shape = FillInlets(WidenNarrowPassages(land, neck * margin), inlet * margin);
            var corners = RoundCoordinates(ScaleAndCentre(shape.Resample(CornerSpacing)));
            if (IsWideEnoughEverywhere(corners, neck) && HasRoomForWall(corners))
                return corners;
        }
    }

    /// <summary>The outline as it is played.</summary>
    public static PathD SmoothOutline(PathD corners) =>
        ToPath(CountrySmoother.Smooth(ToPoints(corners)));

    static PathD FillInlets(PathD land, double minWidth) =>
        new PathsD { land }
            .Grow(minWidth / 2)
            .Grow(-minWidth / 2)
            .GetLargestLand();

    /// <summary>Where a circle of this width cannot pass from one part to the next, the way is made as wide.</summary>
    static PathD WidenNarrowPassages(PathD land, double minWidth)
    {
        var whole = new PathsD { land };
        var roomy = whole.Grow(-minWidth / 2).Grow(minWidth / 2);
        var necks = whole
            .Subtract(roomy)
            .Where(part => Clipper.IsPositive(part) && ConnectsLands(part, roomy))
            .SelectMany(part => new PathsD { part }.Grow(minWidth / 2));
        return LandPolygons.Union([.. roomy, .. necks]).GetLargestLand();
    }

    static bool ConnectsLands(PathD part, PathsD lands)
    {
        const double touching = 0.05;
        var joined = LandPolygons.Union([.. lands, .. new PathsD { part }.Grow(touching)]);
        return joined.CountLands() < lands.CountLands();
    }

    static bool IsWideEnoughEverywhere(PathD corners, double minWidth) =>
        new PathsD { SmoothOutline(corners) }
            .Grow(-minWidth / 2)
            .CountLands() == 1;

    /// <summary>Nowhere does the coast turn so sharply that the wall beyond it would cross itself.</summary>
    static bool HasRoomForWall(PathD corners)
    {
        var ring = SmoothOutline(corners);
        return ToPath(CountrySmoother.Expand(ToPoints(ring), (float)WallDistance))
            .All(point => ring.DistanceTo(point) > WallDistance * 0.95);
    }

    /// <summary>The same shape in the right size, with its middle at the origin.</summary>
    static PathD ScaleAndCentre(PathD corners)
    {
        var ring = SmoothOutline(corners);
        var box = Clipper.GetBounds(ring);
        var scale = Math.Sqrt(ArenaArea / Clipper.Area(ring));
        var middle = new PointD((box.left + box.right) / 2, (box.top + box.bottom) / 2);
        return Clipper.ScalePath(Clipper.TranslatePath(corners, -middle.x, -middle.y), scale);
    }

    static PathD RoundCoordinates(PathD corners) =>
        new(corners.Select(corner => new PointD(Math.Round(corner.x, 1), Math.Round(corner.y, 1))));

    static Vector2[] ToPoints(PathD path) =>
        [.. path.Select(point => new Vector2((float)point.x, (float)point.y))];

    static PathD ToPath(Vector2[] points) =>
        new(points.Select(point => new PointD(point.X, point.Y)));
}
