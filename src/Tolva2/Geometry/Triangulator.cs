using System.Runtime.CompilerServices;

namespace Tolva2.Geometry;

/// <summary>
/// Divides an outline into triangles between its points, by cutting off one corner after another (ear clipping). If the outline
/// crosses itself, a few triangles are wrong. The clipping library is slower at this, and hangs if an outline has a spike.
/// </summary>
public static class Triangulator
{
    const int CornerIsCut = -1;

    static readonly List<int> Triangles = [];

    /// <summary>For each corner that is left, the index of the previous one.</summary>
    static int[] _before = [];

    /// <summary>For each corner, the index of the next one, or <see cref="CornerIsCut"/> if the corner has been cut off.</summary>
    static int[] _after = [];

    static int _remainingCorners;

    /// <summary>Corners that point inwards, sorted by their x coordinate. Only they can prevent a cut.</summary>
    static int[] _concave = [];
    static float[] _concaveX = [];
    static int _concaveCount;

    /// <summary>Returns three point indices for each triangle, clockwise. Safe to call from several threads.</summary>
    [MethodImpl(MethodImplOptions.Synchronized)]
    public static int[] Triangulate(IReadOnlyList<Vector2> outline)
    {
        var points = outline.AsSpan();
        Triangles.Clear();
        LinkCorners(points);
        FindConcaveCorners(points);
        var at = 0;
        while (_remainingCorners > 2)
        {
            var countBefore = _remainingCorners;
            at = CutCornersOnce(points, at);
            // If the outline crosses itself, perhaps no corner can be cut correctly. Cut any, to avoid an endless loop.
            if (_remainingCorners == countBefore)
                at = CutCorner(points, at);
            RemoveCutConcaveCorners();
        }
        return [.. Triangles];
    }

    [MethodImpl(MethodImplOptions.Synchronized)]
    internal static void FreeBuffers()
    {
        Triangles.Clear();
        Triangles.TrimExcess();
        _before = [];
        _after = [];
        _concave = [];
        _concaveX = [];
    }

    /// <summary>Links the corners counter-clockwise, whatever the direction of the outline.</summary>
    static void LinkCorners(ReadOnlySpan<Vector2> points)
    {
        _remainingCorners = points.Length;
        if (_after.Length < _remainingCorners)
        {
            (_before, _after) = (new int[_remainingCorners * 2], new int[_remainingCorners * 2]);
            _concave = new int[_remainingCorners * 2];
            _concaveX = new float[_remainingCorners * 2];
        }
        var isClockwise = MathUtils.GetSignedArea(points) < 0;
        var (before, after) = isClockwise ? (_after, _before) : (_before, _after);
        for (var i = 0; i < _remainingCorners; i++)
            (before[i], after[i]) = (
                i == 0 ? _remainingCorners - 1 : i - 1,
                i == _remainingCorners - 1 ? 0 : i + 1
            );
    }

    static void FindConcaveCorners(ReadOnlySpan<Vector2> points)
    {
        _concaveCount = 0;
        for (var i = 0; i < points.Length; i++)
            if (GetTurn(points[_before[i]], points[i], points[_after[i]]) < 0)
                (_concaveX[_concaveCount], _concave[_concaveCount++]) = (points[i].X, i);
        Array.Sort(_concaveX, _concave, 0, _concaveCount);
    }

    static void RemoveCutConcaveCorners()
    {
        var kept = 0;
        for (var i = 0; i < _concaveCount; i++)
            if (_after[_concave[i]] != CornerIsCut)
                (_concaveX[kept], _concave[kept++]) = (_concaveX[i], _concave[i]);
        _concaveCount = kept;
    }

    /// <summary>Goes once around and cuts off corners, but never two in a row, which avoids long and thin triangles.</summary>
    static int CutCornersOnce(ReadOnlySpan<Vector2> points, int corner)
    {
        for (var steps = _remainingCorners; steps > 0 && _remainingCorners > 2; steps--)
            corner = CanCutCorner(points, corner)
                ? _after[CutCorner(points, corner)]
                : _after[corner];
        return corner;
    }

    /// <summary>Cuts off the corner and returns the next one.</summary>
    static int CutCorner(ReadOnlySpan<Vector2> points, int corner)
    {
        var (before, after) = (_before[corner], _after[corner]);
        if (GetTurn(points[before], points[corner], points[after]) != 0)
        {
            Triangles.Add(before);
            Triangles.Add(after);
            Triangles.Add(corner);
        }
        (_after[before], _before[after]) = (after, before);
        _after[corner] = CornerIsCut;
        _remainingCorners--;
        return after;
    }

    /// <summary>Returns whether the corner does not point inwards, and no other corner lies in its triangle.</summary>
    static bool CanCutCorner(ReadOnlySpan<Vector2> points, int corner)
    {
        var (a, b, c) = (points[_before[corner]], points[corner], points[_after[corner]]);
        var turn = GetTurn(a, b, c);
        if (turn <= 0)
            return turn == 0;
        var (min, max) = (Vector2.Min(a, Vector2.Min(b, c)), Vector2.Max(a, Vector2.Max(b, c)));
        for (var i = FindFirstConcaveFrom(min.X); i < _concaveCount && _concaveX[i] <= max.X; i++)
        {
            var point = points[_concave[i]];
            if (
                point.Y >= min.Y
                && point.Y <= max.Y
                && _after[_concave[i]] != CornerIsCut
                && GetTurn(a, b, point) >= 0
                && GetTurn(b, c, point) >= 0
                && GetTurn(c, a, point) >= 0
                && point != a
                && point != b
                && point != c
            )
                return false;
        }
        return true;
    }

    static int FindFirstConcaveFrom(float minX)
    {
        var at = Array.BinarySearch(_concaveX, 0, _concaveCount, minX);
        if (at < 0)
            return ~at;
        while (at > 0 && _concaveX[at - 1] == minX)
            at--;
        return at;
    }

    /// <summary>Returns a positive value if the path from a to b to c turns left, and a negative one if it turns right.</summary>
    static double GetTurn(Vector2 a, Vector2 b, Vector2 c) =>
        ((double)b.X - a.X) * ((double)c.Y - a.Y) - ((double)b.Y - a.Y) * ((double)c.X - a.X);
}
