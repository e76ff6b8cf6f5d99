using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>A mesh's buffers on the graphics card. They grow when they must and are written anew after a change.</summary>
sealed unsafe class CardMesh
{
    [StructLayout(LayoutKind.Sequential)]
    readonly record struct Corner(
        Vector3 Position,
        Vector2 Texture,
        Vector3 Normal,
        uint Rgba,
        Vector2 SecondTexture
    );

    const int MostCorners = 65536;

    static readonly HashSet<Mesh> Loaded = [];
    static Corner[] _corners = new Corner[1024];
    static ushort[] _indices = new ushort[4096];

    uint _array;
    uint _vertices;
    uint _triangles;
    int _vertexRoom;
    int _triangleRoom;
    int _version = -1;

    /// <summary>Makes the mesh the one that is drawn next; false where it cannot be drawn.</summary>
    public static bool TryEnable(Mesh mesh)
    {
        if (mesh.Vertices.Length > MostCorners)
        {
            if (mesh.Card is null)
                Log.Warning($"A mesh of {mesh.Vertices.Length} corners is too large to be drawn");
            mesh.Card ??= new();
            return false;
        }
        var card = mesh.Card ??= new();
        if (card._version != mesh.Version)
            card.Send(mesh);
        Rlgl.EnableVertexArray(card._array);
        return true;
    }

    public static void Free(Mesh mesh)
    {
        if (!Loaded.Remove(mesh) || mesh.Card is not { } card)
            return;
        card.DropBuffers();
        mesh.Card = null;
    }

    public static void ForgetAll()
    {
        foreach (var mesh in Loaded)
            mesh.Card = null;
        Loaded.Clear();
    }

    void Send(Mesh mesh)
    {
        Fill(mesh);
        var (vertices, triangles) = (mesh.Vertices.Length, mesh.Triangles.Length);
        if (vertices > _vertexRoom || triangles > _triangleRoom)
            MakeRoom(mesh, vertices * 3 / 2, triangles * 3 / 2);
        fixed (void* corners = _corners)
            Rlgl.UpdateVertexBuffer(_vertices, corners, vertices * sizeof(Corner), 0);
        Rlgl.EnableVertexArray(_array);
        fixed (void* indices = _indices)
            Rlgl.UpdateVertexBufferElements(_triangles, indices, triangles * sizeof(ushort), 0);
        _version = mesh.Version;
    }

    void MakeRoom(Mesh mesh, int vertices, int triangles)
    {
        DropBuffers();
        (_vertexRoom, _triangleRoom) = (vertices, triangles);
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        _vertices = Rlgl.LoadVertexBuffer(null, vertices * sizeof(Corner), true);
        SetAttribute(0, 3, Rlgl.FLOAT, 0);
        SetAttribute(1, 2, Rlgl.FLOAT, 12);
        SetAttribute(2, 3, Rlgl.FLOAT, 20);
        SetAttribute(3, 4, Rlgl.UNSIGNED_BYTE, 32);
        SetAttribute(5, 2, Rlgl.FLOAT, 36);
        _triangles = Rlgl.LoadVertexBufferElement(null, triangles * sizeof(ushort), true);
        Loaded.Add(mesh);
    }

    void DropBuffers()
    {
        if (_array == 0)
            return;
        Rlgl.UnloadVertexArray(_array);
        Rlgl.UnloadVertexBuffer(_vertices);
        Rlgl.UnloadVertexBuffer(_triangles);
        _array = 0;
    }

    static void SetAttribute(uint index, int parts, int type, int offset)
    {
        Rlgl.SetVertexAttribute(index, parts, type, type != Rlgl.FLOAT, sizeof(Corner), offset);
        Rlgl.EnableVertexAttribute(index);
    }

    static void Fill(Mesh mesh)
    {
        if (_corners.Length < mesh.Vertices.Length)
            _corners = new Corner[mesh.Vertices.Length * 2];
        if (_indices.Length < mesh.Triangles.Length)
            _indices = new ushort[mesh.Triangles.Length * 2];
        for (var i = 0; i < mesh.Vertices.Length; i++)
            _corners[i] = new(
                mesh.Vertices[i],
                mesh.Texture?[i] ?? default,
                mesh.Normals?[i] ?? default,
                mesh.Colours?[i].ToRgba() ?? uint.MaxValue,
                mesh.SecondTexture?[i] ?? default
            );
        for (var i = 0; i < mesh.Triangles.Length; i++)
            _indices[i] = (ushort)mesh.Triangles[i];
    }
}
