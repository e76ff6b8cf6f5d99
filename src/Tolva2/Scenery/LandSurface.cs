using Tolva2.Geometry;

namespace Tolva2.Scenery;

/// <summary>An outline and the triangles between its points, which are found when somebody looks at them.</summary>
public sealed class LandSurface(Vector2[] ring)
{
    public static readonly LandSurface None = new([]);

    public Vector2[] Ring { get; } = ring;

    public int[] Triangles => field ??= Triangulator.Triangulate(Ring);
}
