using Tolva2.Geometry;

namespace Tolva2.Presentation;

/// <summary>An outline and the triangles between its points.</summary>
public readonly record struct LandSurface(Vector2[] Ring, int[] Triangles)
{
    public static readonly LandSurface None = new([], []);

    public static LandSurface Of(Vector2[] ring) => new(ring, Triangulator.Triangulate(ring));
}
