using ClipType = Clipper2Lib.ClipType;

namespace Tolva2.Geometry;

/// <summary>How land grows and shrinks, as plain geometry.</summary>
public static class Territory
{
    /// <summary>How far a trail may move when points that hardly bend it are left out.</summary>
    const float TrailTolerance = 0.005f;

    static readonly List<Vector2> Trail = [];
    static readonly List<Vector2> Forwards = [];
    static readonly List<Vector2> Backwards = [];

    /// <summary>What a trail won between the places where it left the land and came back, without the land itself.</summary>
    public static Vector2[] LoopOf(
        IReadOnlyList<Vector2> land,
        IReadOnlyList<Vector2> trailFromExit
    )
    {
        Thin(trailFromExit);
        var border = land.AsSpan();
        var (exit, entry) = FindEnds(border);
        Close(border, exit, entry, 1, Forwards);
        Close(border, exit, entry, border.Length - 1, Backwards);
        // The other one of the two loops runs around the land.
        var isForwards =
            MathUtils.GetPolygonSurface(Forwards) < MathUtils.GetPolygonSurface(Backwards);
        return [.. isForwards ? Forwards : Backwards];
    }

    /// <summary>What is left to an owner who belongs to the place; empty when all is lost.</summary>
    public static Vector2[] Cut(
        IReadOnlyList<Vector2> land,
        IReadOnlyList<Vector2> cutter,
        Vector2 place
    )
    {
        Vector2[] kept = [];
        var least = float.MaxValue;
        foreach (var piece in TolvaClipper.ClipAll(land, cutter, ClipType.Difference))
        {
            var distance = Vector2.DistanceSquared(piece[NearestPoint(piece, place)], place);
            if (distance < least)
                (kept, least) = (piece, distance);
        }
        return kept;
    }

    /// <summary>The index of the first among the nearest points.</summary>
    public static int NearestPoint(ReadOnlySpan<Vector2> points, Vector2 to)
    {
        var (nearest, least) = (0, float.MaxValue);
        for (var i = 0; i < points.Length; i++)
        {
            var distance = Vector2.DistanceSquared(points[i], to);
            if (distance < least)
                (nearest, least) = (i, distance);
        }
        return nearest;
    }

    /// <summary>
    /// Where on the border the trail left and came back: two different points, for a loop that hangs on the land by one point
    /// only is no part of it.
    /// </summary>
    static (int Exit, int Entry) FindEnds(ReadOnlySpan<Vector2> border)
    {
        var (exit, entry) = (NearestPoint(border, Trail[0]), NearestPoint(border, Trail[^1]));
        if (exit != entry)
            return (exit, entry);
        var before = (exit + border.Length - 1) % border.Length;
        var after = (exit + 1) % border.Length;
        var along = border[after] - border[before];
        return Vector2.Dot(Trail[^1] - Trail[0], along) >= 0 ? (before, after) : (after, before);
    }

    /// <summary>Walks along the border from the exit to the entry, and back along the trail.</summary>
    static void Close(
        ReadOnlySpan<Vector2> border,
        int exit,
        int entry,
        int step,
        List<Vector2> loop
    )
    {
        loop.Clear();
        for (var i = exit; i != entry; i = (i + step) % border.Length)
            loop.Add(border[i]);
        loop.Add(border[entry]);
        for (var i = Trail.Count - 1; i >= 0; i--)
            loop.Add(Trail[i]);
    }

    static void Thin(IReadOnlyList<Vector2> trail)
    {
        var points = trail.AsSpan();
        Trail.Clear();
        Trail.Add(points[0]);
        var from = 0;
        for (var to = 2; to < points.Length; to++)
        {
            if (IsNearlyStraight(points[from..(to + 1)]))
                continue;
            from = to - 1;
            Trail.Add(points[from]);
        }
        Trail.Add(points[^1]);
    }

    /// <summary>Whether a line of at most a unit can stand for the way.</summary>
    static bool IsNearlyStraight(ReadOnlySpan<Vector2> way)
    {
        var (from, to) = (way[0], way[^1]);
        var line = to - from;
        var length = line.Length();
        if (length > 1)
            return false;
        foreach (var point in way[1..^1])
            if (
                MathF.Abs(Maths.Cross(line, point - from)) > TrailTolerance * length
                || Vector2.Distance(from, point) > length
                || Vector2.Distance(point, to) > length
            )
                return false;
        return true;
    }
}
