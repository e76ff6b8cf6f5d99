using System.Numerics;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>A corner, ready for the graphics card, with its colour as 0xRRGGBBAA.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct DrawVertex(Vector3 Position, Vector2 Uv, uint Rgba)
{
    public DrawVertex(Vector2 position, Vector2 uv, uint rgba)
        : this(new Vector3(position, 0), uv, rgba) { }
}

/// <summary>
/// Triangles in drawing order, in runs that share a texture, a material and a clip. Flat triangles are collected anew in each
/// frame; meshes stay on the graphics card.
/// </summary>
public sealed class DrawList
{
    /// <summary>Kept below what 16 bits can count, so that each run can be drawn with one call.</summary>
    internal const int MaxIndicesInBatch = 65535;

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

        /// <summary>Counted from 1; 0 for flat triangles.</summary>
        internal int MeshInstanceNumber { get; init; }

        internal int Owner { get; init; }

        /// <summary>Seen only where so many masks of the interface lie within each other.</summary>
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

    internal readonly record struct MeshInstance(Mesh Mesh, Matrix4x4 ToWorldMatrix, Colour Tint);

    /// <summary>Over four corners that follow each other around.</summary>
    public static readonly int[] QuadIndices = [0, 1, 2, 0, 2, 3];

    readonly List<DrawVertex> _vertices = [];
    readonly List<int> _indices = [];
    readonly List<Batch> _batches = [];
    readonly List<MeshInstance> _meshInstances = [];
    Batch _nextBatch;
    Matrix4x4? _toCanvasMatrix;
    float _alpha = 1;

    public ReadOnlySpan<DrawVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);
    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(_indices);
    public ReadOnlySpan<Batch> Batches => CollectionsMarshal.AsSpan(_batches);

    /// <summary>How large a unit of the world is on the canvas, for pictures that are drawn in the size in which they are shown.</summary>
    public float CanvasUnitsPerWorldUnit { get; internal set; } = 1;

    internal ReadOnlySpan<MeshInstance> Bodies => CollectionsMarshal.AsSpan(_meshInstances);

    /// <summary>Adds triangles whose indices count from the first of these corners.</summary>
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
        for (var i = 0; i < added.Length; i++)
            added[i] = offset + triangles[i];
        Add(
            _nextBatch with
            {
                Texture = texture,
                Clip = clip ?? _nextBatch.Clip,
                FirstIndex = first,
                IndexCount = triangles.Length,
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
        foreach (ref readonly var run in other.Batches)
        {
            (run.Texture as BitmapTexture)?.LastUsedFrame = Clock.FrameNumber;
            Add(
                run with
                {
                    FirstIndex = first + run.FirstIndex,
                    FirstVertex = offset + run.FirstVertex,
                    MaskLevel = _nextBatch.MaskLevel,
                    EdgeFade = _nextBatch.EdgeFade,
                }
            );
        }
    }

    /// <summary>Adds a mesh that stands at this place of the world.</summary>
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

    /// <summary>What is added next looks like this.</summary>
    public void SetMaterial(Material? material) =>
        _nextBatch = _nextBatch with { Material = material };

    /// <summary>What is added next makes or removes a mask, or is seen through so many.</summary>
    internal void SetMaskLevel(int maskLevel, MaskAction action = MaskAction.None) =>
        _nextBatch = _nextBatch with { MaskLevel = maskLevel, MaskAction = action };

    /// <summary>What is added next fades there.</summary>
    internal void SetEdgeFade(in EdgeFade edgeFade) =>
        _nextBatch = _nextBatch with { EdgeFade = edgeFade };

    /// <summary>What is added next may cover what the same visual has added, also where its material covers only once.</summary>
    public void AllowOverlapWithPrevious() =>
        _nextBatch = _nextBatch with { Owner = _nextBatch.Owner + 1 };

    public void Clear()
    {
        _vertices.Clear();
        _indices.Clear();
        _batches.Clear();
        _meshInstances.Clear();
        _nextBatch = default;
        (_toCanvasMatrix, _alpha) = (null, 1);
    }

    /// <summary>Says how the visual looks whose triangles are added next.</summary>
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

    /// <summary>Everything until the end stands on the canvas: moved there, faded and cut with what is around it.</summary>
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

    void Add(in Batch run)
    {
        if (_batches.Count == 0 || !_batches[^1].CanMergeWith(run))
        {
            _batches.Add(run);
            return;
        }
        ref var last = ref CollectionsMarshal.AsSpan(_batches)[^1];
        last = last with
        {
            IndexCount = last.IndexCount + run.IndexCount,
            VertexCount = last.VertexCount + run.VertexCount,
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

/// <summary>What triangles of the interface do to the masks that count where they are.</summary>
enum MaskAction
{
    None,

    /// <summary>They are the shape of one more mask, and are not seen themselves.</summary>
    PushMask,

    /// <summary>The same shape again, to take it away.</summary>
    PopMask,
}
