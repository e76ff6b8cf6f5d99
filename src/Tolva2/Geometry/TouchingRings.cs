using System.Runtime.InteropServices;
using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>
/// Parts rings where they touch themselves: land that hangs together by a single point would fall apart at a later
/// capture. No edge of theirs may be longer than a unit.
/// </summary>
static class TouchingRings
{
    /// <summary>What is no farther apart than this touches; clipping rounds to whole steps of the grid.</summary>
    const long Near = 2;

    /// <summary>A cell is wider than an edge is long, so an edge lies in four cells at most.</summary>
    const int CellBits = 14;
    const int CellsAcross = 64;
    const int CellsPerEdge = 4;

    const int None = -1;

    // Each cell starts a chain of the edges in it. Far cells share a place, which costs nothing but a look.
    static readonly int[] FirstInCell = new int[CellsAcross * CellsAcross];
    static int[] _next = [];

    /// <summary>Adds the ring to the others, in as many parts as it has.</summary>
    public static void Part(Path64 ring, Paths64 into)
    {
        while (TryFindTouch(ring, out var point, out var edge))
        {
            var first = Math.Min(point, edge + 1);
            var last = Math.Max(point, edge);
            Part(new Path64(ring.GetRange(first, last - first + 1)), into);
            // The point itself belongs to both parts.
            ring.RemoveRange(first == point ? first + 1 : first, last - first);
        }
        if (ring.Count > 2)
            into.Add(ring);
    }

    public static void ForgetRoom() => _next = [];

    /// <summary>Finds a point that lies on an edge to which it does not belong.</summary>
    static bool TryFindTouch(Path64 ring, out int point, out int edge)
    {
        var points = CollectionsMarshal.AsSpan(ring);
        PutEdgesIntoCells(points);
        for (point = 0; point < points.Length; point++)
        {
            var at = points[point];
            var edgeBefore = point == 0 ? points.Length - 1 : point - 1;
            for (var entry = FirstInCell[CellOf(at.X, at.Y)]; entry != None; entry = _next[entry])
            {
                edge = entry / CellsPerEdge;
                if (
                    edge != point
                    && edge != edgeBefore
                    && IsOn(at, points[edge], EndOf(points, edge))
                )
                    return true;
            }
        }
        edge = None;
        return false;
    }

    static void PutEdgesIntoCells(ReadOnlySpan<Point64> ring)
    {
        if (_next.Length < ring.Length * CellsPerEdge)
            _next = new int[ring.Length * CellsPerEdge * 2];
        Array.Fill(FirstInCell, None);
        for (var edge = 0; edge < ring.Length; edge++)
        {
            var (from, to) = (ring[edge], EndOf(ring, edge));
            var (left, right) = (Math.Min(from.X, to.X) - Near, Math.Max(from.X, to.X) + Near);
            var (bottom, top) = (Math.Min(from.Y, to.Y) - Near, Math.Max(from.Y, to.Y) + Near);
            var entry = edge * CellsPerEdge;
            PutInto(CellOf(left, bottom), entry);
            if (left >> CellBits != right >> CellBits)
                PutInto(CellOf(right, bottom), entry + 1);
            if (bottom >> CellBits == top >> CellBits)
                continue;
            PutInto(CellOf(left, top), entry + 2);
            if (left >> CellBits != right >> CellBits)
                PutInto(CellOf(right, top), entry + 3);
        }
    }

    static void PutInto(int cell, int entry) =>
        (_next[entry], FirstInCell[cell]) = (FirstInCell[cell], entry);

    static int CellOf(long x, long y) =>
        (int)(x >> CellBits & (CellsAcross - 1)) * CellsAcross
        + (int)(y >> CellBits & (CellsAcross - 1));

    static Point64 EndOf(ReadOnlySpan<Point64> ring, int edge) =>
        ring[edge + 1 == ring.Length ? 0 : edge + 1];

    static bool IsOn(Point64 point, Point64 from, Point64 to)
    {
        if (
            point.X < Math.Min(from.X, to.X) - Near
            || point.X > Math.Max(from.X, to.X) + Near
            || point.Y < Math.Min(from.Y, to.Y) - Near
            || point.Y > Math.Max(from.Y, to.Y) + Near
        )
            return false;
        var (edge, way) = (to - from, point - from);
        var beside = edge.X * way.Y - edge.Y * way.X;
        return beside * beside <= Near * Near * (edge.X * edge.X + edge.Y * edge.Y);
    }
}
