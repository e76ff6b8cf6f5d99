using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>Finds the part of an area that is far from its edge.</summary>
public static class InnerArea
{
    /// <summary>How far the result can be from the exact one, in grid units. Fewer points make the calculation much faster.</summary>
    const double Inaccuracy = 0.1 * ClipperGrid.Scale;

    /// <summary>
    /// Returns the outlines of everything that is at least this far from the edge of an area, in world units. Corners are rounded,
    /// and narrow parts are left out.
    /// </summary>
    public static IEnumerable<Vector2[]> Find(Vector2[] outline, float distance)
    {
        var path = new Path64();
        path.AddOutline(outline);
        // Shrinking the area too far and growing it again rounds its corners.
        var core = Grow([Clipper.SimplifyPath(path, Inaccuracy)], -2 * distance);
        return Grow(Clipper.SimplifyPaths(core, Inaccuracy), distance)
            .Where(Clipper.IsPositive)
            .Select(part => part.ToOutline());
    }

    static Paths64 Grow(Paths64 paths, float distance) =>
        Clipper.InflatePaths(
            paths,
            distance * ClipperGrid.Scale,
            JoinType.Round,
            EndType.Polygon,
            arcTolerance: Inaccuracy
        );
}
