using System.Numerics;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>A corner, ready for the graphics card, with its colour as 0xRRGGBBAA.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct FlatVertex(Vector3 Position, Vector2 Texture, uint Rgba)
{
    public FlatVertex(Vector2 position, Vector2 texture, uint rgba)
        : this(new Vector3(position, 0), texture, rgba) { }
}

/// <summary>
/// Triangles in drawing order, in runs that share a texture, a material and a clip. Flat triangles are collected anew in each
/// frame; meshes stay on the graphics card.
/// </summary>
public sealed class DrawList
{
    /// <summary>Kept below what 16 bits can count, so that each run can be drawn with one call.</summary>
    internal const int MostIndicesInRun = 65535;

    public readonly record struct Run(Texture? Page, Area? Clip, int FirstIndex, int IndexCount)
    {
        internal int FirstVertex { get; init; }
        internal int VertexCount { get; init; }
        internal Material? Material { get; init; }
        internal Properties? Overrides { get; init; }

        /// <summary>Counted from 1; 0 for flat triangles.</summary>
        internal int Body { get; init; }

        internal int Owner { get; init; }

        /// <summary>Seen only where so many masks of the interface lie within each other.</summary>
        internal int Masks { get; init; }

        internal MaskEdge Edge { get; init; }

        internal SoftEdges SoftEdges { get; init; }

        internal bool CanGrowBy(in Run next) =>
            Body == 0
            && IndexCount + next.IndexCount <= MostIndicesInRun
            && (Page, Clip, Material, Overrides, Owner, Masks, Edge, SoftEdges)
                == (
                    next.Page,
                    next.Clip,
                    next.Material,
                    next.Overrides,
                    next.Owner,
                    next.Masks,
                    next.Edge,
                    next.SoftEdges
                );
    }

    internal readonly record struct Body(Mesh Mesh, Matrix4x4 Place, Colour Tint);

    /// <summary>Over four corners that follow each other around.</summary>
    public static readonly int[] TwoTriangles = [0, 1, 2, 0, 2, 3];

    readonly List<FlatVertex> _vertices = [];
    readonly List<int> _indices = [];
    readonly List<Run> _runs = [];
    readonly List<Body> _bodies = [];
    Run _next;
    Matrix4x4? _place;
    float _alpha = 1;

    public ReadOnlySpan<FlatVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);
    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(_indices);
    public ReadOnlySpan<Run> Runs => CollectionsMarshal.AsSpan(_runs);

    /// <summary>How large a unit of the world is on the canvas, for pictures that are drawn in the size in which they are shown.</summary>
    public float CanvasUnitsPerWorldUnit { get; internal set; } = 1;

    internal ReadOnlySpan<Body> Bodies => CollectionsMarshal.AsSpan(_bodies);

    /// <summary>Adds triangles whose indices count from the first of these corners.</summary>
    public void Add(
        Texture? page,
        Area? clip,
        ReadOnlySpan<FlatVertex> corners,
        ReadOnlySpan<int> triangles
    )
    {
        var offset = _vertices.Count;
        _vertices.AddRange(corners);
        if (_place is { } place)
            Put(CollectionsMarshal.AsSpan(_vertices)[offset..], place);
        var first = _indices.Count;
        CollectionsMarshal.SetCount(_indices, first + triangles.Length);
        var added = CollectionsMarshal.AsSpan(_indices)[first..];
        for (var i = 0; i < added.Length; i++)
            added[i] = offset + triangles[i];
        Add(
            _next with
            {
                Page = page,
                Clip = clip ?? _next.Clip,
                FirstIndex = first,
                IndexCount = triangles.Length,
                FirstVertex = offset,
                VertexCount = corners.Length,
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
        foreach (ref readonly var run in other.Runs)
        {
            (run.Page as TexturePage)?.LastUse = Clock.Frame;
            Add(
                run with
                {
                    FirstIndex = first + run.FirstIndex,
                    FirstVertex = offset + run.FirstVertex,
                    Masks = _next.Masks,
                    SoftEdges = _next.SoftEdges,
                }
            );
        }
    }

    /// <summary>Adds a mesh that stands at this place of the world.</summary>
    public void Add(Mesh mesh, in Matrix4x4 place, Colour tint, Texture? texture = null)
    {
        if (mesh.Triangles.Length == 0 || mesh.IsDisposed)
            return;
        var whole = _place is { } outer ? place * outer : place;
        _bodies.Add(new(mesh, whole, tint with { A = tint.A * _alpha }));
        _runs.Add(
            _next with
            {
                Page = texture,
                IndexCount = mesh.Triangles.Length,
                Body = _bodies.Count,
            }
        );
    }

    /// <summary>What is added next looks like this.</summary>
    public void Use(Material? material) => _next = _next with { Material = material };

    /// <summary>What is added next makes or removes a mask, or is seen through so many.</summary>
    internal void UseMasks(int masks, MaskEdge edge = MaskEdge.None) =>
        _next = _next with { Masks = masks, Edge = edge };

    /// <summary>What is added next fades there.</summary>
    internal void UseSoftEdges(in SoftEdges edges) => _next = _next with { SoftEdges = edges };

    /// <summary>What is added next may cover what the same visual has added, also where its material covers only once.</summary>
    public void BeginLayer() => _next = _next with { Owner = _next.Owner + 1 };

    public void Clear()
    {
        _vertices.Clear();
        _indices.Clear();
        _runs.Clear();
        _bodies.Clear();
        _next = default;
        (_place, _alpha) = (null, 1);
    }

    /// <summary>Says how the visual looks whose triangles are added next.</summary>
    internal void Begin(Visual visual)
    {
        var material = visual.Material;
        _next = _next with
        {
            Material = material,
            Overrides = visual.OverridesOrNull,
            Owner = material is { CoversOnce: true } ? _next.Owner + 1 : _next.Owner,
        };
    }

    /// <summary>Everything until the end stands on the canvas: moved there, faded and cut with what is around it.</summary>
    internal void BeginOnCanvas(in Matrix4x4 place, float alpha, Area? clip)
    {
        (_place, _alpha) = (place, alpha);
        _next = _next with { Clip = clip };
    }

    internal void EndOnCanvas()
    {
        (_place, _alpha) = (null, 1);
        _next = new()
        {
            Owner = _next.Owner,
            Masks = _next.Masks,
            SoftEdges = _next.SoftEdges,
        };
    }

    void Add(in Run run)
    {
        if (_runs.Count == 0 || !_runs[^1].CanGrowBy(run))
        {
            _runs.Add(run);
            return;
        }
        ref var last = ref CollectionsMarshal.AsSpan(_runs)[^1];
        last = last with
        {
            IndexCount = last.IndexCount + run.IndexCount,
            VertexCount = last.VertexCount + run.VertexCount,
        };
    }

    void Put(Span<FlatVertex> corners, in Matrix4x4 place)
    {
        foreach (ref var corner in corners)
        {
            var alpha = (uint)((corner.Rgba & 0xFF) * _alpha);
            corner = new(
                Vector3.Transform(corner.Position, place),
                corner.Texture,
                (corner.Rgba & 0xFFFFFF00) | alpha
            );
        }
    }
}

/// <summary>What triangles of the interface do to the masks that count where they are.</summary>
enum MaskEdge
{
    None,

    /// <summary>They are the shape of one more mask, and are not seen themselves.</summary>
    Opens,

    /// <summary>The same shape again, to take it away.</summary>
    Closes,
}
