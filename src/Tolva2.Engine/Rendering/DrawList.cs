using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>Corner of a triangle in the format of the graphics card. The colour is 0xRRGGBBAA.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct DrawVertex(Vector3 Position, Vector2 Uv, uint Rgba)
{
    public DrawVertex(Vector2 position, Vector2 uv, uint rgba)
        : this(new Vector3(position, 0), uv, rgba) { }
}

/// <summary>
/// Triangles in drawing order, in batches with the same texture, material and clip. Flat triangles are uploaded in each frame.
/// Those of a <see cref="Mesh"/> stay on the graphics card.
/// </summary>
public sealed class DrawList
{
    /// <summary>Largest number of indices in a batch. Indices have 16 bits, and each batch is drawn with one call.</summary>
    internal const int MaxIndicesInBatch = 65535;

    /// <summary>Triangles that follow each other in the list and look alike, so that one call can draw them.</summary>
    public readonly record struct Batch(
        Texture? Texture,
        Rect? Clip,
        int FirstIndex,
        int IndexCount
    )
    {
        internal int FirstVertex { get; init; }
        internal int VertexCount { get; init; }
        internal Material? Material { get; init; }
        internal Properties? MaterialOverrides { get; init; }

        /// <summary>Position in the list of mesh instances, counted from 1, or 0 for flat triangles.</summary>
        internal int MeshInstanceNumber { get; init; }

        /// <summary>Number of the visual, for materials with <see cref="Material.DrawsEachPixelOnce"/>.</summary>
        internal int Owner { get; init; }

        /// <summary>How many masks of the interface limit the batch, each of them inside the one before. 0 means none.</summary>
        internal int MaskLevel { get; init; }

        internal MaskAction MaskAction { get; init; }

        internal EdgeFade EdgeFade { get; init; }

        internal bool CanMergeWith(in Batch next) =>
            MeshInstanceNumber == 0
            && IndexCount + next.IndexCount <= MaxIndicesInBatch
            && (Texture, Clip, Material, MaterialOverrides, Owner, MaskLevel, MaskAction, EdgeFade)
                == (
                    next.Texture,
                    next.Clip,
                    next.Material,
                    next.MaterialOverrides,
                    next.Owner,
                    next.MaskLevel,
                    next.MaskAction,
                    next.EdgeFade
                );
    }

    /// <summary>Edges of the camera's view beyond which a vertex is.</summary>
    [Flags]
    enum ViewEdges : byte
    {
        Left = 1,
        Right = 2,
        Bottom = 4,
        Top = 8,
    }

    internal readonly record struct MeshInstance(Mesh Mesh, Matrix4x4 ToWorldMatrix, Colour Tint);

    /// <summary>Indices of the two triangles that fill a quad. Its corners must be in order around the quad.</summary>
    public static readonly int[] QuadIndices = [0, 1, 2, 0, 2, 3];

    readonly List<DrawVertex> _vertices = [];
    readonly List<int> _indices = [];
    readonly List<Batch> _batches = [];
    readonly List<MeshInstance> _meshInstances = [];
    Batch _nextBatch;

    /// <summary>
    /// Converts world positions to a space in which the edges of the view are at -1 and 1. If null, nothing is left out.
    /// </summary>
    Matrix4x4? _toClipSpaceMatrix;
    ViewEdges[] _crossedEdges = [];
    Matrix4x4? _toCanvasMatrix;
    float _alpha = 1;

    public ReadOnlySpan<DrawVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);
    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(_indices);
    public ReadOnlySpan<Batch> Batches => CollectionsMarshal.AsSpan(_batches);

    /// <summary>Canvas units per world unit for the current visual. They decide in which resolution pictures are drawn.</summary>
    public float CanvasUnitsPerWorldUnit { get; internal set; } = 1;

    internal ReadOnlySpan<MeshInstance> MeshInstances => CollectionsMarshal.AsSpan(_meshInstances);

    /// <summary>
    /// Adds flat triangles, except those outside of the view. Their indices count from the first of the given vertices.
    /// </summary>
    public void Add(
        Texture? texture,
        Rect? clip,
        ReadOnlySpan<DrawVertex> vertices,
        ReadOnlySpan<int> triangles
    )
    {
        var offset = _vertices.Count;
        _vertices.AddRange(vertices);
        if (_toCanvasMatrix is { } place)
            MoveToCanvas(CollectionsMarshal.AsSpan(_vertices)[offset..], place);
        var first = _indices.Count;
        CollectionsMarshal.SetCount(_indices, first + triangles.Length);
        var added = CollectionsMarshal.AsSpan(_indices)[first..];
        var count = CopyTrianglesInView(vertices, triangles, added);
        CollectionsMarshal.SetCount(_indices, first + count);
        if (count == 0)
        {
            CollectionsMarshal.SetCount(_vertices, offset);
            return;
        }
        foreach (ref var index in added[..count])
            index += offset;
        Add(
            _nextBatch with
            {
                Texture = texture,
                Clip = clip ?? _nextBatch.Clip,
                FirstIndex = first,
                IndexCount = count,
                FirstVertex = offset,
                VertexCount = vertices.Length,
            }
        );
    }

    /// <summary>Adds all flat triangles of another list.</summary>
    public void Add(DrawList other)
    {
        var (offset, first) = (_vertices.Count, _indices.Count);
        _vertices.AddRange(other.Vertices);
        CollectionsMarshal.SetCount(_indices, first + other._indices.Count);
        var added = CollectionsMarshal.AsSpan(_indices)[first..];
        for (var i = 0; i < added.Length; i++)
            added[i] = offset + other._indices[i];
        foreach (ref readonly var batch in other.Batches)
        {
            (batch.Texture as BitmapTexture)?.LastUsedFrame = Clock.FrameNumber;
            Add(
                batch with
                {
                    FirstIndex = first + batch.FirstIndex,
                    FirstVertex = offset + batch.FirstVertex,
                    MaskLevel = _nextBatch.MaskLevel,
                    EdgeFade = _nextBatch.EdgeFade,
                }
            );
        }
    }

    /// <summary>Adds a mesh. The matrix converts the mesh's own coordinates to world coordinates.</summary>
    public void Add(Mesh mesh, in Matrix4x4 toWorldMatrix, Colour tint, Texture? texture = null)
    {
        if (mesh.Triangles.Length == 0 || mesh.IsDisposed)
            return;
        var whole = _toCanvasMatrix is { } outer ? toWorldMatrix * outer : toWorldMatrix;
        _meshInstances.Add(new(mesh, whole, tint with { A = tint.A * _alpha }));
        _batches.Add(
            _nextBatch with
            {
                Texture = texture,
                IndexCount = mesh.Triangles.Length,
                MeshInstanceNumber = _meshInstances.Count,
            }
        );
    }

    /// <summary>Sets the material of all triangles that are added next. Null means the default material.</summary>
    public void SetMaterial(Material? material) =>
        _nextBatch = _nextBatch with { Material = material };

    /// <summary>Sets how many masks limit the triangles that are added next, and whether these add or remove a mask.</summary>
    internal void SetMaskLevel(int maskLevel, MaskAction action = MaskAction.None) =>
        _nextBatch = _nextBatch with { MaskLevel = maskLevel, MaskAction = action };

    /// <summary>Sets where the triangles that are added next fade out.</summary>
    internal void SetEdgeFade(in EdgeFade edgeFade) =>
        _nextBatch = _nextBatch with { EdgeFade = edgeFade };

    public void Clear()
    {
        _vertices.Clear();
        _indices.Clear();
        _batches.Clear();
        _meshInstances.Clear();
        _nextBatch = default;
        _toClipSpaceMatrix = null;
        _toCanvasMatrix = null;
        _alpha = 1;
    }

    /// <summary>Leaves out all flat triangles that this camera does not see, until <see cref="Clear"/>.</summary>
    internal void SetCamera(Camera camera)
    {
        // A globe bends the triangles on the graphics card, so it is unknown here where they end up.
        if (camera.GlobeRadius > 0)
            return;
        var viewSize = camera.ViewSizeRelativeToCanvas;
        _toClipSpaceMatrix =
            camera.ViewProjection * Matrix4x4.CreateScale(1 / viewSize.X, 1 / viewSize.Y, 1);
    }

    /// <summary>Gives the triangles that are added next the material of this visual.</summary>
    internal void BeginVisual(Visual visual)
    {
        var material = visual.Material;
        _nextBatch = _nextBatch with
        {
            Material = material,
            MaterialOverrides = visual.MaterialOverridesOrNull,
            Owner = material is { DrawsEachPixelOnce: true }
                ? _nextBatch.Owner + 1
                : _nextBatch.Owner,
        };
    }

    /// <summary>Gives all triangles the position, opacity and clip of an element until <see cref="EndCanvasSpace"/>.</summary>
    internal void BeginCanvasSpace(in Matrix4x4 toCanvasMatrix, float alpha, Rect? clip)
    {
        (_toCanvasMatrix, _alpha) = (toCanvasMatrix, alpha);
        _nextBatch = _nextBatch with { Clip = clip };
    }

    internal void EndCanvasSpace()
    {
        (_toCanvasMatrix, _alpha) = (null, 1);
        _nextBatch = new()
        {
            Owner = _nextBatch.Owner,
            MaskLevel = _nextBatch.MaskLevel,
            EdgeFade = _nextBatch.EdgeFade,
        };
    }

    /// <summary>Copies the indices of the triangles that can be in view, and returns the number of copied indices.</summary>
    int CopyTrianglesInView(
        ReadOnlySpan<DrawVertex> vertices,
        ReadOnlySpan<int> triangles,
        Span<int> target
    )
    {
        if (
            _toClipSpaceMatrix is not { } toClipSpace
            || _nextBatch.Material is { MovesVertices: true }
        )
        {
            triangles.CopyTo(target);
            return triangles.Length;
        }
        if (_crossedEdges.Length < vertices.Length)
            _crossedEdges = new ViewEdges[vertices.Length * 2];
        var crossed = _crossedEdges.AsSpan(0, vertices.Length);
        for (var i = 0; i < vertices.Length; i++)
            crossed[i] = GetCrossedEdges(vertices[i].Position, toClipSpace);
        var count = 0;
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var (a, b, c) = (triangles[i], triangles[i + 1], triangles[i + 2]);
            // If all three corners are beyond the same edge, so is the whole triangle.
            if ((crossed[a] & crossed[b] & crossed[c]) != 0)
                continue;
            (target[count], target[count + 1], target[count + 2]) = (a, b, c);
            count += 3;
        }
        return count;
    }

    static ViewEdges GetCrossedEdges(Vector3 position, in Matrix4x4 toClipSpaceMatrix)
    {
        var seen = Vector4.Transform(position, toClipSpaceMatrix);
        return (seen.X < -seen.W ? ViewEdges.Left : 0)
            | (seen.X > seen.W ? ViewEdges.Right : 0)
            | (seen.Y < -seen.W ? ViewEdges.Bottom : 0)
            | (seen.Y > seen.W ? ViewEdges.Top : 0);
    }

    void Add(in Batch batch)
    {
        if (_batches.Count == 0 || !_batches[^1].CanMergeWith(batch))
        {
            _batches.Add(batch);
            return;
        }
        ref var last = ref CollectionsMarshal.AsSpan(_batches)[^1];
        last = last with
        {
            IndexCount = last.IndexCount + batch.IndexCount,
            VertexCount = last.VertexCount + batch.VertexCount,
        };
    }

    void MoveToCanvas(Span<DrawVertex> vertices, in Matrix4x4 toCanvasMatrix)
    {
        foreach (ref var corner in vertices)
        {
            var alpha = (uint)((corner.Rgba & 0xFF) * _alpha);
            corner = new(
                Vector3.Transform(corner.Position, toCanvasMatrix),
                corner.Uv,
                (corner.Rgba & 0xFFFFFF00) | alpha
            );
        }
    }
}

/// <summary>Whether triangles of the interface are drawn as usual, or add or remove a mask.</summary>
enum MaskAction
{
    None,

    /// <summary>The triangles are invisible. Those that follow are visible only within their shape.</summary>
    PushMask,

    /// <summary>The same triangles as for <see cref="PushMask"/>. They remove that mask again.</summary>
    PopMask,
}
