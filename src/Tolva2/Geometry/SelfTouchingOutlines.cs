using System.Runtime.InteropServices;
using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>
/// Splits outlines where they touch themselves. Otherwise, land that is connected only by a single point would fall apart in a
/// later operation. No edge may be longer than a world unit.
/// </summary>
static class SelfTouchingOutlines
{
    /// <summary>Points at most this far apart count as touching, because clipping rounds to whole steps of the grid.</summary>
    const long TouchDistance = 2;

    /// <summary>
    /// Width of the cells in which edges are searched, as a power of 2. Edges are shorter, so each lies in at most four cells.
    /// </summary>
    const int CellBits = 14;
    const int CellsAcross = 64;
    const int CellsPerEdge = 4;

    const int NoEntry = -1;

    /// <summary>
    /// For each cell, its first entry in <see cref="_next"/>. Distant cells share a place here, which only causes needless
    /// checks.
    /// </summary>
    static readonly int[] FirstInCell = new int[CellsAcross * CellsAcross];

    /// <summary>
    /// For each entry, the next one in the same cell. An edge has four entries, because it can lie in four cells.
    /// </summary>
    static int[] _next = [];

    /// <summary>Splits the outline into pieces that do not touch themselves, and adds them to the list.</summary>
    public static void SplitOutline(Path64 outline, Paths64 into)
    {
        while (TryFindSelfTouch(outline, out var point, out var edge))
        {
            var first = Math.Min(point, edge + 1);
            var last = Math.Max(point, edge);
            SplitOutline(new Path64(outline.GetRange(first, last - first + 1)), into);
            // The point at which the outline touches itself belongs to both pieces.
            outline.RemoveRange(first == point ? first + 1 : first, last - first);
        }
        if (outline.Count > 2)
            into.Add(outline);
    }

    public static void FreeBuffers() => _next = [];

    /// <summary>Finds a point that touches an edge other than the two that end in it. Returns false if there is none.</summary>
    static bool TryFindSelfTouch(Path64 outline, out int point, out int edge)
    {
        var points = CollectionsMarshal.AsSpan(outline);
        PutEdgesIntoCells(points);
        for (point = 0; point < points.Length; point++)
        {
            var at = points[point];
            var edgeBefore = point == 0 ? points.Length - 1 : point - 1;
            for (
                var entry = FirstInCell[GetCell(at.X, at.Y)];
                entry != NoEntry;
                entry = _next[entry]
            )
            {
                edge = entry / CellsPerEdge;
                if (
                    edge != point
                    && edge != edgeBefore
                    && IsOnEdge(at, points[edge], GetEdgeEnd(points, edge))
                )
                    return true;
            }
        }
        edge = NoEntry;
        return false;
    }

    static void PutEdgesIntoCells(ReadOnlySpan<Point64> outline)
    {
        if (_next.Length < outline.Length * CellsPerEdge)
            _next = new int[outline.Length * CellsPerEdge * 2];
        Array.Fill(FirstInCell, NoEntry);
        for (var edge = 0; edge < outline.Length; edge++)
        {
            var (from, to) = (outline[edge], GetEdgeEnd(outline, edge));
            var (left, right) = (
                Math.Min(from.X, to.X) - TouchDistance,
                Math.Max(from.X, to.X) + TouchDistance
            );
            var (bottom, top) = (
                Math.Min(from.Y, to.Y) - TouchDistance,
                Math.Max(from.Y, to.Y) + TouchDistance
            );
            var entry = edge * CellsPerEdge;
            AddToCell(GetCell(left, bottom), entry);
            if (left >> CellBits != right >> CellBits)
                AddToCell(GetCell(right, bottom), entry + 1);
            if (bottom >> CellBits == top >> CellBits)
                continue;
            AddToCell(GetCell(left, top), entry + 2);
            if (left >> CellBits != right >> CellBits)
                AddToCell(GetCell(right, top), entry + 3);
        }
    }

    static void AddToCell(int cell, int entry) =>
        (_next[entry], FirstInCell[cell]) = (FirstInCell[cell], entry);

    static int GetCell(long x, long y) =>
        (int)(x >> CellBits & (CellsAcross - 1)) * CellsAcross
        + (int)(y >> CellBits & (CellsAcross - 1));

    static Point64 GetEdgeEnd(ReadOnlySpan<Point64> outline, int edge) =>
        outline[edge + 1 == outline.Length ? 0 : edge + 1];

    static bool IsOnEdge(Point64 point, Point64 from, Point64 to)
    {
        if (
            point.X < Math.Min(from.X, to.X) - TouchDistance
            || point.X > Math.Max(from.X, to.X) + TouchDistance
            || point.Y < Math.Min(from.Y, to.Y) - TouchDistance
            || point.Y > Math.Max(from.Y, to.Y) + TouchDistance
        )
            return false;
        var (edge, offset) = (to - from, point - from);
        var cross = edge.X * offset.Y - edge.Y * offset.X;
        return cross * cross <= TouchDistance * TouchDistance * (edge.X * edge.X + edge.Y * edge.Y);
    }
}
