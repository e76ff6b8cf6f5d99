using Tolva2.Geometry;

namespace Tolva2.Tests.Geometry;

/// <summary>Outlines, land and trails from the text of a drawing.</summary>
static class TestShapes
{
    public static Vector2[] Points(string path) => [.. SvgPath.ParseToPoints(path, 8)];

    /// <summary>An outline as it is after it was painted.</summary>
    public static Vector2[] Land(string path) =>
        TolvaClipper.Intersection(Points(path), Points(path));
}
