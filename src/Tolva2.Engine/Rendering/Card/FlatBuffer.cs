using System.Numerics;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Takes flat triangles to the graphics card, as many at once as their indices of 16 bits allow.</summary>
sealed unsafe class FlatBuffer
{
    const int Room = DrawList.MostIndicesInRun + 1;
    const int IndexRoom = Room * 3;

    static readonly FlatVertex[] Vertices = GC.AllocateArray<FlatVertex>(Room, pinned: true);
    static readonly ushort[] Indices = GC.AllocateArray<ushort>(IndexRoom, pinned: true);

    readonly uint _array = Rlgl.LoadVertexArray();
    readonly uint _vertexBuffer;
    readonly uint _indexBuffer;
    int _vertexCount;
    int _indexCount;

    public FlatBuffer()
    {
        Rlgl.EnableVertexArray(_array);
        _vertexBuffer = Rlgl.LoadVertexBuffer(null, Room * sizeof(FlatVertex), true);
        Rlgl.SetVertexAttribute(0, 3, Rlgl.FLOAT, false, sizeof(FlatVertex), 0);
        Rlgl.SetVertexAttribute(1, 2, Rlgl.FLOAT, false, sizeof(FlatVertex), sizeof(Vector3));
        var colour = sizeof(Vector3) + sizeof(Vector2);
        Rlgl.SetVertexAttribute(3, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(FlatVertex), colour);
        foreach (var attribute in (ReadOnlySpan<uint>)[0, 1, 3])
            Rlgl.EnableVertexAttribute(attribute);
        _indexBuffer = Rlgl.LoadVertexBufferElement(null, IndexRoom * sizeof(ushort), true);
        Rlgl.DisableVertexArray();
    }

    public void Clear() => (_vertexCount, _indexCount) = (0, 0);

    /// <summary>Puts the run behind the others; false when there is no room left.</summary>
    public bool TryTake(DrawList list, in DrawList.Run run)
    {
        if (_vertexCount + run.VertexCount > Room || _indexCount + run.IndexCount > IndexRoom)
            return false;
        list.Vertices.Slice(run.FirstVertex, run.VertexCount).CopyTo(Vertices.AsSpan(_vertexCount));
        var from = list.Indices.Slice(run.FirstIndex, run.IndexCount);
        var to = Indices.AsSpan(_indexCount, run.IndexCount);
        var shift = _vertexCount - run.FirstVertex;
        for (var i = 0; i < from.Length; i++)
            to[i] = (ushort)(from[i] + shift);
        _vertexCount += run.VertexCount;
        _indexCount += run.IndexCount;
        return true;
    }

    public void Send()
    {
        Enable();
        fixed (void* vertices = Vertices)
            Rlgl.UpdateVertexBuffer(_vertexBuffer, vertices, _vertexCount * sizeof(FlatVertex), 0);
        fixed (void* indices = Indices)
            Rlgl.UpdateVertexBufferElements(_indexBuffer, indices, _indexCount * sizeof(ushort), 0);
    }

    public void Enable() => Rlgl.EnableVertexArray(_array);
}
