using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>The buffers of a <see cref="Mesh"/> on the graphics card. A changed mesh is uploaded when it is next drawn.</summary>
sealed unsafe class GpuMesh
{
    [StructLayout(LayoutKind.Sequential)]
    readonly record struct Vertex(Vector3 Position, Vector2 Uv, Vector3 Normal, uint Rgba);

    const int MaxVertices = 65536;

    static readonly HashSet<Mesh> LoadedMeshes = [];
    static Vertex[] _vertexData = new Vertex[1024];
    static ushort[] _indexData = new ushort[4096];

    uint _vertexArray;
    uint _vertexBuffer;
    uint _indexBuffer;
    int _vertexCapacity;
    int _indexCapacity;
    int _version = -1;

    /// <summary>Prepares a mesh for the next draw call. Returns false if it has too many vertices to be drawn.</summary>
    public static bool TryBind(Mesh mesh)
    {
        if (mesh.Vertices.Length > MaxVertices)
        {
            if (mesh.GpuMesh is null)
                Log.Warning(
                    $"A mesh with {mesh.Vertices.Length} vertices is too large to be drawn"
                );
            mesh.GpuMesh ??= new();
            return false;
        }
        var gpuMesh = mesh.GpuMesh ??= new();
        if (gpuMesh._version != mesh.Version)
            gpuMesh.Upload(mesh);
        Rlgl.EnableVertexArray(gpuMesh._vertexArray);
        return true;
    }

    public static void Free(Mesh mesh)
    {
        if (!LoadedMeshes.Remove(mesh) || mesh.GpuMesh is not { } gpuMesh)
            return;
        gpuMesh.FreeBuffers();
        mesh.GpuMesh = null;
    }

    public static void OnContextLost()
    {
        foreach (var mesh in LoadedMeshes)
            mesh.GpuMesh = null;
        LoadedMeshes.Clear();
    }

    void Upload(Mesh mesh)
    {
        FillUploadBuffers(mesh);
        var (vertices, triangles) = (mesh.Vertices.Length, mesh.Triangles.Length);
        if (vertices > _vertexCapacity || triangles > _indexCapacity)
            AllocateBuffers(mesh, vertices * 3 / 2, triangles * 3 / 2);
        fixed (void* corners = _vertexData)
            Rlgl.UpdateVertexBuffer(_vertexBuffer, corners, vertices * sizeof(Vertex), 0);
        Rlgl.EnableVertexArray(_vertexArray);
        fixed (void* indices = _indexData)
            Rlgl.UpdateVertexBufferElements(_indexBuffer, indices, triangles * sizeof(ushort), 0);
        _version = mesh.Version;
    }

    void AllocateBuffers(Mesh mesh, int vertexCapacity, int indexCapacity)
    {
        FreeBuffers();
        (_vertexCapacity, _indexCapacity) = (vertexCapacity, indexCapacity);
        _vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_vertexArray);
        _vertexBuffer = Rlgl.LoadVertexBuffer(null, vertexCapacity * sizeof(Vertex), true);
        SetAttribute(0, 3, Rlgl.FLOAT, 0);
        SetAttribute(1, 2, Rlgl.FLOAT, 12);
        SetAttribute(2, 3, Rlgl.FLOAT, 20);
        SetAttribute(3, 4, Rlgl.UNSIGNED_BYTE, 32);
        _indexBuffer = Rlgl.LoadVertexBufferElement(null, indexCapacity * sizeof(ushort), true);
        LoadedMeshes.Add(mesh);
    }

    void FreeBuffers()
    {
        if (_vertexArray == 0)
            return;
        Rlgl.UnloadVertexArray(_vertexArray);
        Rlgl.UnloadVertexBuffer(_vertexBuffer);
        Rlgl.UnloadVertexBuffer(_indexBuffer);
        _vertexArray = 0;
    }

    static void SetAttribute(uint index, int componentCount, int type, int offset)
    {
        Rlgl.SetVertexAttribute(
            index,
            componentCount,
            type,
            type != Rlgl.FLOAT,
            sizeof(Vertex),
            offset
        );
        Rlgl.EnableVertexAttribute(index);
    }

    static void FillUploadBuffers(Mesh mesh)
    {
        if (_vertexData.Length < mesh.Vertices.Length)
            _vertexData = new Vertex[mesh.Vertices.Length * 2];
        if (_indexData.Length < mesh.Triangles.Length)
            _indexData = new ushort[mesh.Triangles.Length * 2];
        for (var i = 0; i < mesh.Vertices.Length; i++)
            _vertexData[i] = new(
                mesh.Vertices[i],
                mesh.Uvs?[i] ?? default,
                mesh.Normals?[i] ?? default,
                mesh.Colours?[i] ?? uint.MaxValue
            );
        for (var i = 0; i < mesh.Triangles.Length; i++)
            _indexData[i] = (ushort)mesh.Triangles[i];
    }
}
