using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>The special shapes of the land with which new players start.</summary>
public static class StartingShapesData
{
    const int CurveSegments = 10;
    const float HalfCanvas = 50;
    const float Scale = 0.1f;

    static readonly Lazy<ShapeData[]> Shapes = new(() =>
        DataFiles.Load<ShapeData[]>("starting-shapes.json")
    );

    /// <summary>Returns the outline of a shape, or that of the first shape if the ID is unknown.</summary>
    public static Vector2[] GetPointsById(string id)
    {
        var shape = Array.Find(Shapes.Value, shape => shape.Id == id) ?? Shapes.Value[0];
        return GetPoints(shape.Path, Scale);
    }

    /// <summary>Converts an SVG path, drawn on 100 x 100 units, to points around (0, 0). The Y axis still points down.</summary>
    public static Vector2[] GetPoints(string path, float scale) =>
        [
            .. SvgPath
                .ParseToPoints(path, CurveSegments)
                .Select(point => (point - new Vector2(HalfCanvas)) * scale),
        ];

    sealed record ShapeData(string Id, string Path);
}
