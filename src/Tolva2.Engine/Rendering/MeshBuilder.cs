using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Puts a mesh together out of plates and blocks with convex rings. They are drawn in the order in which they are added, so that
/// one seen from the front needs no depth: first what is behind.
/// </summary>
public sealed class MeshBuilder
{
    readonly List<Vector3> _vertices = [];
    readonly List<Vector3> _normals = [];
    readonly List<Vector2> _uvs = [];
    readonly List<Colour> _colours = [];
    readonly List<int> _triangles = [];

    /// <summary>A flat piece that looks towards smaller z, where the viewer is.</summary>
    /// <param name="uv">Texture coordinates of the whole piece, as a word to its material.</param>
    public MeshBuilder AddPolygon(
        ReadOnlySpan<Vector2> polygon,
        float z,
        Colour colour,
        Vector2 uv = default
    )
    {
        var first = _vertices.Count;
        foreach (var point in polygon)
            Add(point.WithZ(z), -Vector3.UnitZ, colour, uv);
        for (var i = 2; i < polygon.Length; i++)
            _triangles.AddRange([first, first + i, first + i - 1]);
        return this;
    }

    /// <summary>A plate with a side that reaches back to another depth.</summary>
    public MeshBuilder AddExtrudedPolygon(
        ReadOnlySpan<Vector2> polygon,
        float frontZ,
        float backZ,
        Colour colour
    )
    {
        var (first, count) = (_vertices.Count, polygon.Length);
        for (var i = 0; i < count; i++)
        {
            var along = polygon[(i + 1) % count] - polygon[(i + count - 1) % count];
            var outward = new Vector3(along.Y, -along.X, 0);
            outward = outward == default ? default : Vector3.Normalize(outward);
            Add(polygon[i].WithZ(backZ), outward, colour, default);
            Add(polygon[i].WithZ(frontZ), outward, colour, default);
        }
        for (var i = 0; i < count; i++)
        {
            var (here, next) = (first + i * 2, first + (i + 1) % count * 2);
            _triangles.AddRange([here, here + 1, next, next, here + 1, next + 1]);
        }
        return AddPolygon(polygon, frontZ, colour);
    }

    public Mesh ToMesh()
    {
        var mesh = new Mesh();
        mesh.Set(
            [.. _vertices],
            [.. _triangles],
            uvs: [.. _uvs],
            normals: [.. _normals],
            colours: [.. _colours]
        );
        return mesh;
    }

    void Add(Vector3 position, Vector3 normal, Colour colour, Vector2 uv)
    {
        _vertices.Add(position);
        _normals.Add(normal);
        _uvs.Add(uv);
        _colours.Add(colour);
    }
}
