using Tolva2.Geometry;

namespace Tolva2.Tests.Geometry;

/// <summary>Makes outlines and trails from SVG paths.</summary>
static class TestShapes
{
    public static Vector2[] Points(string path) => [.. SvgPath.ParseToPoints(path, 8)];

    /// <summary>Returns an outline in the form in which the game stores land, with rounded points.</summary>
    public static Vector2[] Land(string path) =>
        TolvaClipper.Intersection(Points(path), Points(path));
}
