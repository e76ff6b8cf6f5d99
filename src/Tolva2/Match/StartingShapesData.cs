using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>The drawn shapes in which land can begin.</summary>
public static class StartingShapesData
{
    const int CurveSegments = 10;
    const float HalfCanvas = 50;
    const float Scale = 0.1f;

    static readonly Lazy<ShapeData[]> Shapes = new(() =>
        DataFiles.Load<ShapeData[]>("starting-shapes.json")
    );

    /// <summary>The shape of this name, or the first one.</summary>
    public static Vector2[] GetPointsById(string id)
    {
        var shape = Array.Find(Shapes.Value, shape => shape.Id == id) ?? Shapes.Value[0];
        return GetPoints(shape.Path, Scale);
    }

    /// <summary>A path that was drawn on a square of 100 units, around the origin. There y still runs down.</summary>
    public static Vector2[] GetPoints(string path, float scale) =>
        [
            .. SvgPath
                .ParseToPoints(path, CurveSegments)
                .Select(point => (point - new Vector2(HalfCanvas)) * scale),
        ];

    sealed record ShapeData(string Id, string Path);
}
