namespace Tolva2.Geometry;

/// <summary>
/// Cuts a ring into triangles, corner by corner. Slower than other ways, but it answers whatever the ring looks like:
/// where the ring crosses itself, a triangle or two lie wrong.
/// </summary>
static class EarClipping
{
    static int[] _before = [];
    static int[] _after = [];

    /// <summary>Writes the triangles as indices, clockwise, for a ring that runs counter-clockwise.</summary>
    public static void Triangulate(ReadOnlySpan<Vector2> ring, List<int> triangles)
    {
        Link(ring.Length);
        var left = ring.Length;
        var passed = 0;
        for (var at = 0; left > 2; )
        {
            var (before, after) = (_before[at], _after[at]);
            // After a whole round without an ear any corner must do, or there would be no end.
            if (passed > left || IsEar(ring, before, at, after))
            {
                if (Turn(ring[before], ring[at], ring[after]) != 0)
                    triangles.AddRange([before, after, at]);
                (_after[before], _before[after]) = (after, before);
                left--;
                passed = 0;
                at = after;
            }
            else
                passed++;
            at = _after[at];
        }
    }

    static void Link(int count)
    {
        if (_before.Length < count)
            (_before, _after) = (new int[count * 2], new int[count * 2]);
        for (var i = 0; i < count; i++)
            (_before[i], _after[i]) = (i == 0 ? count - 1 : i - 1, i == count - 1 ? 0 : i + 1);
    }

    /// <summary>Whether the corner points outwards and no other point lies in it.</summary>
    static bool IsEar(ReadOnlySpan<Vector2> ring, int before, int at, int after)
    {
        var (a, b, c) = (ring[before], ring[at], ring[after]);
        var turn = Turn(a, b, c);
        if (turn <= 0)
            return turn == 0;
        var (min, max) = (Vector2.Min(a, Vector2.Min(b, c)), Vector2.Max(a, Vector2.Max(b, c)));
        for (var i = _after[after]; i != before; i = _after[i])
        {
            var point = ring[i];
            if (point.X < min.X || point.X > max.X || point.Y < min.Y || point.Y > max.Y)
                continue;
            if (
                Turn(a, b, point) >= 0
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

    static double Turn(Vector2 a, Vector2 b, Vector2 c) =>
        ((double)b.X - a.X) * ((double)c.Y - a.Y) - ((double)b.Y - a.Y) * ((double)c.X - a.X);
}
