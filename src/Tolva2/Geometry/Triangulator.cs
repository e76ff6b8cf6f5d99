using System.Runtime.CompilerServices;

namespace Tolva2.Geometry;

/// <summary>
/// Turns an outline into triangles over its own points, by cutting off corner after corner. It answers whatever the
/// outline looks like; where one crosses itself, a few triangles lie wrong.
/// </summary>
public static class Triangulator
{
    // The clipping library could do it too, but takes longer, and never returns from an outline with a spike.

    const int Gone = -1;

    static readonly List<int> Triangles = [];

    // The corners that are left, as a chain.
    static int[] _before = [];
    static int[] _after = [];
    static int _left;

    // Those that pointed inwards, from left to right. Only they can be in the way of a cut.
    static int[] _inward = [];
    static float[] _inwardX = [];
    static int _inwardCount;

    /// <summary>Three indices a triangle, clockwise whichever way the outline runs. One thread at a time gets them.</summary>
    [MethodImpl(MethodImplOptions.Synchronized)]
    public static int[] Triangulate(IReadOnlyList<Vector2> outline)
    {
        var points = outline.AsSpan();
        Triangles.Clear();
        Chain(points);
        FindInwardCorners(points);
        var at = 0;
        while (_left > 2)
        {
            var before = _left;
            at = CutRound(points, at);
            // Nothing fits where the outline crosses itself: any corner must do, or there would be no end.
            if (_left == before)
                at = Cut(points, at);
            ForgetCutCorners();
        }
        return [.. Triangles];
    }

    [MethodImpl(MethodImplOptions.Synchronized)]
    internal static void ForgetRoom()
    {
        Triangles.Clear();
        Triangles.TrimExcess();
        (_before, _after, _inward, _inwardX) = ([], [], [], []);
    }

    /// <summary>Chains the corners counter-clockwise.</summary>
    static void Chain(ReadOnlySpan<Vector2> points)
    {
        _left = points.Length;
        if (_after.Length < _left)
        {
            (_before, _after) = (new int[_left * 2], new int[_left * 2]);
            (_inward, _inwardX) = (new int[_left * 2], new float[_left * 2]);
        }
        var isClockwise = MathUtils.SignedSurface(points) < 0;
        var (before, after) = isClockwise ? (_after, _before) : (_before, _after);
        for (var i = 0; i < _left; i++)
            (before[i], after[i]) = (i == 0 ? _left - 1 : i - 1, i == _left - 1 ? 0 : i + 1);
    }

    static void FindInwardCorners(ReadOnlySpan<Vector2> points)
    {
        _inwardCount = 0;
        for (var i = 0; i < points.Length; i++)
            if (Turn(points[_before[i]], points[i], points[_after[i]]) < 0)
                (_inwardX[_inwardCount], _inward[_inwardCount++]) = (points[i].X, i);
        Array.Sort(_inwardX, _inward, 0, _inwardCount);
    }

    static void ForgetCutCorners()
    {
        var kept = 0;
        for (var i = 0; i < _inwardCount; i++)
            if (_after[_inward[i]] != Gone)
                (_inwardX[kept], _inward[kept++]) = (_inwardX[i], _inward[i]);
        _inwardCount = kept;
    }

    /// <summary>Goes once around and cuts every other corner that can be cut, which keeps the triangles compact.</summary>
    static int CutRound(ReadOnlySpan<Vector2> points, int at)
    {
        for (var steps = _left; steps > 0 && _left > 2; steps--)
            at = CanCut(points, at) ? _after[Cut(points, at)] : _after[at];
        return at;
    }

    /// <summary>Takes the corner off and answers the next one.</summary>
    static int Cut(ReadOnlySpan<Vector2> points, int at)
    {
        var (before, after) = (_before[at], _after[at]);
        if (Turn(points[before], points[at], points[after]) != 0)
        {
            Triangles.Add(before);
            Triangles.Add(after);
            Triangles.Add(at);
        }
        (_after[before], _before[after]) = (after, before);
        _after[at] = Gone;
        _left--;
        return after;
    }

    /// <summary>Whether the corner points outwards and no other one lies in it.</summary>
    static bool CanCut(ReadOnlySpan<Vector2> points, int at)
    {
        var (a, b, c) = (points[_before[at]], points[at], points[_after[at]]);
        var turn = Turn(a, b, c);
        if (turn <= 0)
            return turn == 0;
        var (min, max) = (Vector2.Min(a, Vector2.Min(b, c)), Vector2.Max(a, Vector2.Max(b, c)));
        for (var i = FirstInwardFrom(min.X); i < _inwardCount && _inwardX[i] <= max.X; i++)
        {
            var point = points[_inward[i]];
            if (
                point.Y >= min.Y
                && point.Y <= max.Y
                && _after[_inward[i]] != Gone
                && Turn(a, b, point) >= 0
                && Turn(b, c, point) >= 0
                && Turn(c, a, point) >= 0
                && point != a
                && point != b
                && point != c
            )
                return false;
        }
        return true;
    }

    static int FirstInwardFrom(float x)
    {
        var at = Array.BinarySearch(_inwardX, 0, _inwardCount, x);
        if (at < 0)
            return ~at;
        while (at > 0 && _inwardX[at - 1] == x)
            at--;
        return at;
    }

    /// <summary>Above zero for a turn to the left.</summary>
    static double Turn(Vector2 a, Vector2 b, Vector2 c) =>
        ((double)b.X - a.X) * ((double)c.Y - a.Y) - ((double)b.Y - a.Y) * ((double)c.X - a.X);
}
