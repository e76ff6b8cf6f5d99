using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>Turns an outline into triangles over its own points.</summary>
public static class Triangulator
{
    /// <summary>How much of the area may be missing or doubled.</summary>
    const double Tolerance = 1e-4;

    static readonly Path64 Ring = [];
    static readonly Paths64 Rings = [Ring];
    static readonly Dictionary<(long, long), int> Places = [];
    static readonly List<int> Triangles = [];
    public static int Fallbacks,
        Calls;
    public static double Worst;

    /// <summary>Three indices a triangle, clockwise whichever way the outline runs.</summary>
    public static int[] Triangulate(IReadOnlyList<Vector2> outline)
    {
        Triangles.Clear();
        Calls++;
        if (!TryQuickly(outline))
        {
            Triangles.Clear();
            EarClipping.Triangulate(outline.AsSpan(), Triangles);
            Fallbacks++;
            var a = MathUtils.GetPolygonSurface(outline);
            var e = Math.Abs(MeshUtils.GetMeshArea([.. outline], [.. Triangles]) / a - 1);
            if (e > Worst)
                Worst = e;
        }
        return [.. Triangles];
    }

    static bool TryQuickly(IReadOnlyList<Vector2> outline)
    {
        Places.Clear();
        for (var i = 0; i < outline.Count; i++)
        {
            var point = outline[i].ToGrid();
            Places[(point.X, point.Y)] = i;
        }
        Ring.Read(outline);
        if (
            Clipper.Triangulate(Rings, out var triangles, useDelaunay: false)
            != TriangulateResult.success
        )
            return false;
        var area = 0.0;
        foreach (var triangle in triangles)
        {
            area += Clipper.Area(triangle);
            for (var i = 2; i >= 0; i--)
            {
                if (!Places.TryGetValue((triangle[i].X, triangle[i].Y), out var index))
                    return false;
                Triangles.Add(index);
            }
        }
        var expected = Clipper.Area(Ring);
        return Math.Abs(area - expected) <= Tolerance * expected;
    }
}
