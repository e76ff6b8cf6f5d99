using System.Numerics;
using Clipper2Lib;
using Tolva2.Geometry;

namespace Tolva2.Atlas;

/// <summary>
/// Makes a country that one can run about in: its largest land, without inlets and necks that are too narrow for that.
/// </summary>
static class ArenaShaper
{
    const double Area = 17000;
    const double CornerSpacing = 4;

    // As wide as the player meets them. A small country is played smaller than it is stored.
    const double NarrowestInlet = 3;
    const double NarrowestNeck = 6;

    const double WallDistance = 1;

    /// <summary>The corners that steer the smooth outline, around the origin.</summary>
    public static PathD Shape(IEnumerable<PathD> lands, double playedScale)
    {
        var land = Outlines.Union(lands).Largest();
        land = Clipper.ScalePath(land, Math.Sqrt(Area / Clipper.Area(land)));
        var (inlet, neck) = (NarrowestInlet / playedScale, NarrowestNeck / playedScale);
        land = WithInletsFilled(land, inlet);
        // Smoothing narrows both again, by more where the coast is rugged.
        for (var margin = 1.05; ; margin += 0.05)
        {
            var shape = WithInletsFilled(WithNecksWidened(land, neck * margin), inlet * margin);
            var corners = Rounded(Fitted(shape.WithCornersEvery(CornerSpacing)));
            if (IsOnePieceFor(corners, neck) && HasRoomForWall(corners))
                return corners;
        }
    }

    /// <summary>The outline as it is played.</summary>
    public static PathD Smooth(PathD corners) => ToPath(CountrySmoother.Smooth(ToPoints(corners)));

    static PathD WithInletsFilled(PathD land, double width) =>
        new PathsD { land }
            .Grown(width / 2)
            .Grown(-width / 2)
            .Largest();

    /// <summary>Where a circle of this width cannot pass from one part to the next, the way is made as wide.</summary>
    static PathD WithNecksWidened(PathD land, double width)
    {
        var whole = new PathsD { land };
        var roomy = whole.Grown(-width / 2).Grown(width / 2);
        var necks = whole
            .Without(roomy)
            .Where(part => Clipper.IsPositive(part) && Joins(part, roomy))
            .SelectMany(part => new PathsD { part }.Grown(width / 2));
        return Outlines.Union([.. roomy, .. necks]).Largest();
    }

    static bool Joins(PathD part, PathsD lands)
    {
        const double touching = 0.05;
        var joined = Outlines.Union([.. lands, .. new PathsD { part }.Grown(touching)]);
        return joined.CountLands() < lands.CountLands();
    }

    static bool IsOnePieceFor(PathD corners, double width) =>
        new PathsD { Smooth(corners) }
            .Grown(-width / 2)
            .CountLands() == 1;

    /// <summary>Nowhere does the coast turn so sharply that the wall beyond it would cross itself.</summary>
    static bool HasRoomForWall(PathD corners)
    {
        var ring = Smooth(corners);
        return ToPath(CountrySmoother.Expand(ToPoints(ring), (float)WallDistance))
            .All(point => ring.DistanceTo(point) > WallDistance * 0.95);
    }

    /// <summary>The same shape in the right size, with its middle at the origin.</summary>
    static PathD Fitted(PathD corners)
    {
        var ring = Smooth(corners);
        var box = Clipper.GetBounds(ring);
        var scale = Math.Sqrt(Area / Clipper.Area(ring));
        var middle = new PointD((box.left + box.right) / 2, (box.top + box.bottom) / 2);
        return Clipper.ScalePath(Clipper.TranslatePath(corners, -middle.x, -middle.y), scale);
    }

    static PathD Rounded(PathD corners) =>
        new(corners.Select(corner => new PointD(Math.Round(corner.x, 1), Math.Round(corner.y, 1))));

    static Vector2[] ToPoints(PathD path) =>
        [.. path.Select(point => new Vector2((float)point.x, (float)point.y))];

    static PathD ToPath(Vector2[] points) =>
        new(points.Select(point => new PointD(point.X, point.Y)));
}
