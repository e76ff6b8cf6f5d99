using ClipType = Clipper2Lib.ClipType;

namespace Tolva2.Geometry;

/// <summary>Calculates the outline of land that grows, or that loses ground to others.</summary>
public static class Territory
{
    /// <summary>How far a trail may deviate from the original when needless points are removed, in world units.</summary>
    const float TrailTolerance = 0.005f;

    const float BridgeRadius = 0.1f;

    static readonly List<Vector2> SimplifiedTrail = [];
    static readonly List<Vector2> Loop = [];

    /// <summary>Returns the outline of the ground that a trail has enclosed next to the land.</summary>
    public static Vector2[] MakeLoop(IReadOnlyList<Vector2> land, IReadOnlyList<Vector2> trail)
    {
        SimplifyTrail(trail);
        var border = land.AsSpan();
        var (exit, entry) = FindTrailExitAndEntry(land);
        var ahead = (entry - exit + border.Length) % border.Length;
        CloseLoop(border, exit, ahead);
        // The border connects both ends of the trail in two directions. Avoid the one that encloses the land itself.
        TolvaClipper.TryGetOverlapSurfaceArea(Loop, land, out var overlapArea);
        if (overlapArea > MathUtils.GetPolygonSurface(land) / 2)
            CloseLoop(border, exit, ahead - border.Length);
        return [.. Loop];
    }

    /// <summary>Returns the land together with a loop from <see cref="MakeLoop"/>.</summary>
    public static Vector2[] AddLoop(IReadOnlyList<Vector2> land, IReadOnlyList<Vector2> loop)
    {
        var parts = TolvaClipper.ClipAll(land, loop, ClipType.Union);
        if (parts.Count < 2)
            return parts is [var whole] ? whole : [];
        // If a trail has crossed itself or ended where it began, pieces only touch in a point. Connect them by bridges.
        var bridges = parts
            .Skip(1)
            .Select(
                (part, i) =>
                    ConnectingStrip.MakeStripToNearestOutline(part, parts.Take(i + 1), BridgeRadius)
            );
        return TolvaClipper.Clip([.. parts], [.. bridges], ClipType.Union);
    }

    /// <summary>Returns the land together with those parts that are connected to it.</summary>
    public static Vector2[] AddConnectedParts(
        IReadOnlyList<Vector2> land,
        params ReadOnlySpan<IReadOnlyList<Vector2>> parts
    ) => FindMainPiece(land, TolvaClipper.ClipAll([land], parts, ClipType.Union));

    /// <summary>Cuts off what lies outside the arena. Of several pieces, returns the one with most of the old land.</summary>
    public static Vector2[] ClipToArena(
        IReadOnlyList<Vector2> arena,
        IReadOnlyList<Vector2> grownLand,
        IReadOnlyList<Vector2> oldLand
    ) => FindMainPiece(oldLand, TolvaClipper.ClipAll(grownLand, arena, ClipType.Intersection));

    /// <summary>Returns what remains of the land after a cut: the piece nearest to the position, or an empty outline.</summary>
    public static Vector2[] Subtract(
        IReadOnlyList<Vector2> land,
        IReadOnlyList<Vector2> cutter,
        Vector2 ownerPosition
    )
    {
        Vector2[] kept = [];
        var least = float.MaxValue;
        foreach (var piece in TolvaClipper.ClipAll(land, cutter, ClipType.Difference))
        {
            var distance = Vector2.DistanceSquared(
                piece[FindNearestPointIndex(piece, ownerPosition)],
                ownerPosition
            );
            if (distance < least)
                (kept, least) = (piece, distance);
        }
        return kept;
    }

    public static int FindNearestPointIndex(ReadOnlySpan<Vector2> points, Vector2 to)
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

    /// <summary>Frees the memory that was needed to work on large outlines. Called between matches.</summary>
    public static void FreeBuffers()
    {
        foreach (var points in (ReadOnlySpan<List<Vector2>>)[SimplifiedTrail, Loop])
        {
            points.Clear();
            points.TrimExcess();
        }
        TolvaClipper.FreeBuffers();
        Triangulator.FreeBuffers();
        OutlineSmoother.FreeBuffers();
    }

    /// <summary>Returns the piece that contains most of the old land, even if another piece is larger.</summary>
    static Vector2[] FindMainPiece(IReadOnlyList<Vector2> land, List<Vector2[]> pieces)
    {
        return pieces is [var whole] ? whole : pieces.MaxBy(OverlapWithLand) ?? [];

        float OverlapWithLand(Vector2[] piece) =>
            TolvaClipper.TryGetOverlapSurfaceArea(piece, land, out var area) ? area : 0;
    }

    /// <summary>
    /// Returns the indices of the border points at which the trail left the land and came back. If both are the same, the second
    /// one is replaced by its neighbour.
    /// </summary>
    static (int Exit, int Entry) FindTrailExitAndEntry(IReadOnlyList<Vector2> land)
    {
        var border = land.AsSpan();
        // Use the last point outside the land. Inside a narrow strip, the trail may be nearer to the opposite border.
        var beforeEntry = SimplifiedTrail.FindLastIndex(point =>
            !MeshUtils.IsPointInside(point, land)
        );
        var (exit, entry) = (
            FindNearestPointIndex(border, SimplifiedTrail[0]),
            FindNearestPointIndex(border, SimplifiedTrail[beforeEntry < 0 ? ^1 : beforeEntry])
        );
        if (exit != entry)
            return (exit, entry);
        var after = (exit + 1) % border.Length;
        var isAhead =
            Vector2.Dot(SimplifiedTrail[^1] - SimplifiedTrail[0], border[after] - border[exit])
            >= 0;
        return (exit, isAhead ? after : (exit + border.Length - 1) % border.Length);
    }

    /// <summary>
    /// Closes the loop: from the exit along this many edges of the border (backwards if negative), and back along the trail.
    /// </summary>
    static void CloseLoop(ReadOnlySpan<Vector2> border, int exit, int edges)
    {
        Loop.Clear();
        for (var i = 0; i <= Math.Abs(edges); i++)
            Loop.Add(border[(exit + Math.Sign(edges) * i + border.Length) % border.Length]);
        for (var i = SimplifiedTrail.Count - 1; i >= 0; i--)
            Loop.Add(SimplifiedTrail[i]);
    }

    static void SimplifyTrail(IReadOnlyList<Vector2> trail)
    {
        var points = trail.AsSpan();
        SimplifiedTrail.Clear();
        SimplifiedTrail.Add(points[0]);
        var from = 0;
        for (var to = 2; to < points.Length; to++)
        {
            if (IsNearlyStraight(points[from..(to + 1)]))
                continue;
            from = to - 1;
            SimplifiedTrail.Add(points[from]);
        }
        SimplifiedTrail.Add(points[^1]);
    }

    /// <summary>Whether a single edge of at most one world unit can replace these points.</summary>
    static bool IsNearlyStraight(ReadOnlySpan<Vector2> points)
    {
        var (from, to) = (points[0], points[^1]);
        var line = to - from;
        var length = line.Length();
        if (length > 1)
            return false;
        foreach (var point in points[1..^1])
            if (
                MathF.Abs(Maths.Cross(line, point - from)) > TrailTolerance * length
                || Vector2.Distance(from, point) > length
                || Vector2.Distance(point, to) > length
            )
                return false;
        return true;
    }
}
