namespace Tolva2.Engine;

/// <summary>
/// Builds a mesh from flat polygons and slabs, which must be convex. Triangles are drawn in the order in which they are added. If
/// the farthest ones come first, a mesh that is seen from the front needs no depth test.
/// </summary>
public sealed class MeshBuilder
{
    readonly List<Vector3> _vertices = [];
    readonly List<Vector3> _normals = [];
    readonly List<Vector2> _uvs = [];
    readonly List<uint> _colours = [];
    readonly List<int> _triangles = [];

    /// <summary>Adds a flat polygon that faces the camera, which looks towards larger z.</summary>
    /// <param name="getUv">
    /// Returns the texture coordinates of a point, or null for zero. Materials can read them as two extra values.
    /// </param>
    public MeshBuilder AddPolygon(
        ReadOnlySpan<Vector2> polygon,
        float z,
        Colour colour,
        Func<Vector2, Vector2>? getUv = null
    )
    {
        var first = _vertices.Count;
        foreach (var point in polygon)
            Add(point.WithZ(z), -Vector3.UnitZ, colour, getUv?.Invoke(point) ?? default);
        for (var i = 2; i < polygon.Length; i++)
            _triangles.AddRange([first, first + i, first + i - 1]);
        return this;
    }

    /// <summary>Adds a slab: a flat polygon at the front, with sides that reach to the back.</summary>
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
        _colours.Add(colour.ToRgba());
    }
}
