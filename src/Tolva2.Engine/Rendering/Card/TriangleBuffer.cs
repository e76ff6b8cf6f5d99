using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Uploads flat triangles to the graphics card. It holds as many vertices as 16-bit indices can address.</summary>
sealed unsafe class TriangleBuffer
{
    const int MaxVertices = DrawList.MaxIndicesInBatch + 1;
    const int MaxIndices = MaxVertices * 3;

    static readonly DrawVertex[] Vertices = GC.AllocateArray<DrawVertex>(MaxVertices, pinned: true);
    static readonly ushort[] Indices = GC.AllocateArray<ushort>(MaxIndices, pinned: true);

    readonly uint _vertexArray = Rlgl.LoadVertexArray();
    readonly uint _vertexBuffer;
    readonly uint _indexBuffer;
    int _vertexCount;
    int _indexCount;

    public TriangleBuffer()
    {
        Rlgl.EnableVertexArray(_vertexArray);
        _vertexBuffer = Rlgl.LoadVertexBuffer(null, MaxVertices * sizeof(DrawVertex), true);
        Rlgl.SetVertexAttribute(0, 3, Rlgl.FLOAT, false, sizeof(DrawVertex), 0);
        Rlgl.SetVertexAttribute(1, 2, Rlgl.FLOAT, false, sizeof(DrawVertex), sizeof(Vector3));
        var colour = sizeof(Vector3) + sizeof(Vector2);
        Rlgl.SetVertexAttribute(3, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(DrawVertex), colour);
        foreach (var attribute in (ReadOnlySpan<uint>)[0, 1, 3])
            Rlgl.EnableVertexAttribute(attribute);
        _indexBuffer = Rlgl.LoadVertexBufferElement(null, MaxIndices * sizeof(ushort), true);
        Rlgl.DisableVertexArray();
    }

    public void Clear() => (_vertexCount, _indexCount) = (0, 0);

    /// <summary>Adds a batch behind the others. Returns false if there is no space left for it.</summary>
    public bool TryAppend(DrawList list, in DrawList.Batch batch)
    {
        if (
            _vertexCount + batch.VertexCount > MaxVertices
            || _indexCount + batch.IndexCount > MaxIndices
        )
            return false;
        list.Vertices.Slice(batch.FirstVertex, batch.VertexCount)
            .CopyTo(Vertices.AsSpan(_vertexCount));
        var from = list.Indices.Slice(batch.FirstIndex, batch.IndexCount);
        var to = Indices.AsSpan(_indexCount, batch.IndexCount);
        var shift = _vertexCount - batch.FirstVertex;
        for (var i = 0; i < from.Length; i++)
            to[i] = (ushort)(from[i] + shift);
        _vertexCount += batch.VertexCount;
        _indexCount += batch.IndexCount;
        return true;
    }

    public void Upload()
    {
        Enable();
        fixed (void* vertices = Vertices)
            Rlgl.UpdateVertexBuffer(_vertexBuffer, vertices, _vertexCount * sizeof(DrawVertex), 0);
        fixed (void* indices = Indices)
            Rlgl.UpdateVertexBufferElements(_indexBuffer, indices, _indexCount * sizeof(ushort), 0);
    }

    public void Enable() => Rlgl.EnableVertexArray(_vertexArray);
}
