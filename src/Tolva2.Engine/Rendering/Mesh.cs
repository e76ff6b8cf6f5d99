namespace Tolva2.Engine;

/// <summary>
/// A surface of triangles that code creates at run time. The renderer keeps a copy on the graphics card, which
/// <see cref="Dispose"/> frees.
/// </summary>
public sealed class Mesh : IDisposable
{
    public Vector3[] Vertices { get; private set; } = [];

    /// <summary>Indices of vertices, three for each triangle.</summary>
    public int[] Triangles { get; private set; } = [];

    public Vector2[]? Uvs { get; private set; }
    public Vector3[]? Normals { get; private set; }

    /// <summary>Colours of the vertices as 0xRRGGBBAA, which takes a quarter of the memory of a <see cref="Colour"/>.</summary>
    public uint[]? Colours { get; private set; }

    /// <summary>The corners of the mesh's bounding box, in its own coordinates.</summary>
    public (Vector3 Min, Vector3 Max) Bounds { get; private set; }

    /// <summary>Grows with each change, so that others notice when their copy is outdated.</summary>
    public int Version { get; private set; }

    public bool IsDisposed { get; private set; }

    internal GpuMesh? GpuMesh { get; set; }

    public void Set(
        Vector3[] vertices,
        int[] triangles,
        Vector2[]? uvs = null,
        Vector3[]? normals = null,
        uint[]? colours = null
    )
    {
        (Vertices, Triangles) = (vertices, triangles);
        Uvs = uvs;
        Normals = normals;
        Colours = colours;
        MarkChanged();
    }

    /// <summary>Call this after changing the contents of the arrays. <see cref="Set"/> does it by itself.</summary>
    public void MarkChanged()
    {
        Bounds = BoundsOf(Vertices);
        Version++;
    }

    public void Dispose()
    {
        IsDisposed = true;
        GraphicsDevice.Free(this);
    }

    static (Vector3, Vector3) BoundsOf(Vector3[] vertices)
    {
        if (vertices.Length == 0)
            return default;
        var (min, max) = (vertices[0], vertices[0]);
        foreach (var vertex in vertices)
            (min, max) = (Vector3.Min(min, vertex), Vector3.Max(max, vertex));
        return (min, max);
    }
}
