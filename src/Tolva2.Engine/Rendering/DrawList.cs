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

/// <summary>A rectangle on the canvas, from its lower left corner.</summary>
public readonly record struct Area(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);
    public Vector2 Size => new(Width, Height);

    public bool Contains(Vector2 point) =>
        point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    public Area Scaled(float by) => new(X * by, Y * by, Width * by, Height * by);

    public Area Shrunk(float by) => new(X + by, Y + by, Width - 2 * by, Height - 2 * by);

    /// <summary>What both cover; empty where they do not meet.</summary>
    public Area Intersection(Area other)
    {
        var (x, y) = (Math.Max(X, other.X), Math.Max(Y, other.Y));
        return new(
            x,
            y,
            Math.Max(0, Math.Min(Right, other.Right) - x),
            Math.Max(0, Math.Min(Top, other.Top) - y)
        );
    }
}

/// <summary>Triangles in drawing order, in runs that share a texture, a material and a clip.</summary>
public sealed class DrawList
{
    public readonly record struct Run(
        Texture? Page,
        Material? Material,
        Area? Clip,
        int FirstIndex,
        int IndexCount
    );

    readonly List<FlatVertex> _vertices = [];
    readonly List<int> _indices = [];
    readonly List<Run> _runs = [];

    public ReadOnlySpan<FlatVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);
    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(_indices);
    public ReadOnlySpan<Run> Runs => CollectionsMarshal.AsSpan(_runs);

    /// <summary>Adds triangles whose indices count from the first of these corners.</summary>
    public void Add(
        Texture? page,
        Area? clip,
        ReadOnlySpan<FlatVertex> corners,
        ReadOnlySpan<int> triangles,
        Material? material = null
    )
    {
        var offset = _vertices.Count;
        _vertices.AddRange(corners);
        AddTriangles(page, clip, material, triangles, offset);
    }

    /// <summary>Adds all of another list.</summary>
    public void Add(DrawList other)
    {
        var offset = _vertices.Count;
        _vertices.AddRange(other.Vertices);
        foreach (ref readonly var run in other.Runs)
        {
            (run.Page as TexturePage)?.LastUse = Clock.Frame;
            var triangles = other.Indices.Slice(run.FirstIndex, run.IndexCount);
            AddTriangles(run.Page, run.Clip, run.Material, triangles, offset);
        }
    }

    public void Clear()
    {
        _vertices.Clear();
        _indices.Clear();
        _runs.Clear();
    }

    void AddTriangles(
        Texture? page,
        Area? clip,
        Material? material,
        ReadOnlySpan<int> triangles,
        int offset
    )
    {
        var first = _indices.Count;
        CollectionsMarshal.SetCount(_indices, first + triangles.Length);
        var added = CollectionsMarshal.AsSpan(_indices)[first..];
        for (var i = 0; i < added.Length; i++)
            added[i] = offset + triangles[i];
        if (
            _runs.Count > 0
            && _runs[^1] is var last
            && last.Page == page
            && last.Material == material
            && last.Clip == clip
        )
            _runs[^1] = last with { IndexCount = last.IndexCount + triangles.Length };
        else
            _runs.Add(new(page, material, clip, first, triangles.Length));
    }
}
