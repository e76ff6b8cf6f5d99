using Tolva2.Geometry;

namespace Tolva2.Scenery;

/// <summary>An outline and the triangles between its points, which are found when somebody looks at them.</summary>
public sealed class TriangulatedPolygon(Vector2[] outline)
{
    public static readonly TriangulatedPolygon None = new([]);

    public Vector2[] Outline { get; } = outline;

    public int[] Triangles => field ??= Triangulator.Triangulate(Outline);
}
