using Tolva2.Geometry;

namespace Tolva2.Scenery;

/// <summary>The outline of a polygon, and the triangles that fill it. They are computed when they are first needed.</summary>
public sealed class TriangulatedPolygon(Vector2[] outline)
{
    public static readonly TriangulatedPolygon None = new([]);

    public Vector2[] Outline { get; } = outline;

    public int[] Triangles => field ??= Triangulator.Triangulate(Outline);
}
