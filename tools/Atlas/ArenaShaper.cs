using System.Numerics;
using Clipper2Lib;
using Tolva2.Geometry;

namespace Tolva2.Atlas;

/// <summary>
/// Makes the shape of a country's arena from its largest land. Inlets and passages that are too narrow for characters are filled
/// or widened.
/// </summary>
static class ArenaShaper
{
    /// <summary>Area of every arena in the data file. In a match, arenas are scaled by the size of their country.</summary>
    const double ArenaArea = 17000;
    const double CornerSpacing = 4;

    /// <summary>Narrower inlets are filled. In world units, after the arena was scaled for the match.</summary>
    const double MinInletWidth = 3;

    /// <summary>Narrower pieces of land are widened. In world units, after the arena was scaled for the match.</summary>
    const double MinNeckWidth = 6;

    /// <summary>Distance from the coast to the wall of the arena.</summary>
    const double WallDistance = 1;

    /// <summary>Returns the control points of the arena's smooth outline, with the centre of the arena at the origin.</summary>
    /// <param name="scaleInGame">Factor by which the game scales the arena's width and height.</param>
    public static PathD MakeArenaCorners(IEnumerable<PathD> lands, double scaleInGame)
    {
        var land = LandPolygons.Union(lands).GetLargestLand();
        land = Clipper.ScalePath(land, Math.Sqrt(ArenaArea / Clipper.Area(land)));
        var (inlet, neck) = (MinInletWidth / scaleInGame, MinNeckWidth / scaleInGame);
        land = FillInlets(land, inlet);
        // Smoothing the outline narrows inlets and necks again, more so on rugged coasts. So this tries larger and larger widths.
        for (var margin = 1.05; ; margin += 0.05)
        {
            var shape = FillInlets(WidenNarrowPassages(land, neck * margin), inlet * margin);
            var corners = RoundCoordinates(ScaleAndCentre(shape.Resample(CornerSpacing)));
            if (IsWideEnoughEverywhere(corners, neck) && HasRoomForWall(corners))
                return corners;
        }
    }

    /// <summary>Returns the outline that the game makes from these control points.</summary>
    public static PathD SmoothOutline(PathD corners) =>
        ToPath(CountrySmoother.Smooth(ToPoints(corners)));

    static PathD FillInlets(PathD land, double minWidth) =>
        new PathsD { land }
            .Expand(minWidth / 2)
            .Expand(-minWidth / 2)
            .GetLargestLand();

    /// <summary>Widens the land wherever a circle of this width could not pass from one part to another.</summary>
    static PathD WidenNarrowPassages(PathD land, double minWidth)
    {
        var whole = new PathsD { land };
        var roomy = whole.Expand(-minWidth / 2).Expand(minWidth / 2);
        var necks = whole
            .Subtract(roomy)
            .Where(part => Clipper.IsPositive(part) && ConnectsLands(part, roomy))
            .SelectMany(part => new PathsD { part }.Expand(minWidth / 2));
        return LandPolygons.Union([.. roomy, .. necks]).GetLargestLand();
    }

    static bool ConnectsLands(PathD part, PathsD lands)
    {
        const double touching = 0.05;
        var joined = LandPolygons.Union([.. lands, .. new PathsD { part }.Expand(touching)]);
        return joined.CountLands() < lands.CountLands();
    }

    static bool IsWideEnoughEverywhere(PathD corners, double minWidth) =>
        new PathsD { SmoothOutline(corners) }
            .Expand(-minWidth / 2)
            .CountLands() == 1;

    /// <summary>Whether the arena's wall can follow the coast outside without crossing itself at sharp bends.</summary>
    static bool HasRoomForWall(PathD corners)
    {
        var ring = SmoothOutline(corners);
        return ToPath(CountrySmoother.Expand(ToPoints(ring), (float)WallDistance))
            .All(point => ring.DistanceTo(point) > WallDistance * 0.95);
    }

    /// <summary>Returns the same shape with the size <see cref="ArenaArea"/> and its centre at the origin.</summary>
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
