using System.Runtime.InteropServices;

namespace Tolva2.Geometry;

/// <summary>
/// Smooths the outline of land for drawing. Where land was added or cut off, small thorns, notches and corners remain. They hardly
/// matter in the match, but look torn. Only one thread may use this class at a time.
/// </summary>
public static class OutlineSmoother
{
    /// <summary>Distance between the points that are smoothed, in world units.</summary>
    const float PointDistance = 0.2f;

    /// <summary>Outlines with fewer points are not smoothed, because little would remain of them.</summary>
    const int MinPoints = 64;

    /// <summary>Longest detour that the outline can make around a thorn or notch, as a number of steps.</summary>
    const int MaxDetourSteps = 16;

    /// <summary>Largest width of a thorn or notch in world units. A trail that became land is wider, so it stays.</summary>
    const float MaxDetourWidth = 0.9f;

    /// <summary>How many times longer a detour is than the direct way, at least.</summary>
    const float MinDetourFactor = 1.5f;

    /// <summary>Number of points on each side with which a point is averaged. More make corners rounder.</summary>
    const int Neighbours = 2;
    const int AveragingPasses = 2;

    /// <summary>How far the smooth line may deviate when needless points are removed, in world units.</summary>
    const float Tolerance = 0.012f;
    const int MaxStepsPerEdge = 8;

    static List<Vector2> _points = [];
    static List<Vector2> _result = [];

    /// <summary>
    /// Returns a smooth outline, or the same one if it is very small. Where two lands meet, both get nearly the same line, so that
    /// players see no gap between them.
    /// </summary>
    public static Vector2[] Smooth(Vector2[] outline)
    {
        if (outline.Length < 3)
            return outline;
        PlacePointsAtEqualDistances(outline);
        if (_points.Count < MinPoints)
            return outline;
        CutDetours();
        for (var i = 0; i < AveragingPasses; i++)
            AverageNeighbours();
        return RemoveNeedlessPoints();
    }

    internal static void FreeBuffers() => (_points, _result) = ([], []);

    static void PlacePointsAtEqualDistances(Vector2[] outline)
    {
        _points.Clear();
        var length = 0f;
        var from = outline[^1];
        foreach (var to in outline)
        {
            length += Vector2.Distance(from, to);
            from = to;
        }
        var step = length / MathF.Max(1, MathF.Round(length / PointDistance));
        var next = 0f;
        foreach (var to in outline)
        {
            var edge = Vector2.Distance(from, to);
            for (; next < edge; next += step)
                _points.Add(Vector2.Lerp(from, to, next / edge));
            next -= edge;
            from = to;
        }
    }

    /// <summary>Replaces thorns and notches by straight lines.</summary>
    static void CutDetours()
    {
        _result.Clear();
        var points = CollectionsMarshal.AsSpan(_points);
        RotateToStraightPlace(points);
        var next = FindDetour(points);
        for (var i = 0; i < points.Length; i++)
        {
            var detour = next;
            next = FindDetour(points[(i + 1)..]);
            _result.Add(points[i]);
            // The next point may be a better start for the same detour.
            if (detour.Steps == 0 || detour.SavedLength < next.SavedLength)
                continue;
            var (from, to) = (points[i], points[i + detour.Steps]);
            var parts = MathF.Round(Vector2.Distance(from, to) / PointDistance);
            for (var part = 1; part < parts; part++)
                _result.Add(Vector2.Lerp(from, to, part / parts));
            i += detour.Steps - 1;
            next = FindDetour(points[(i + 1)..]);
        }
        (_points, _result) = (_result, _points);
    }

    /// <summary>Makes the straightest place the first point, so that no thorn or notch contains both the last and the first.</summary>
    static void RotateToStraightPlace(Span<Vector2> points)
    {
        var (start, longest) = (0, 0f);
        for (var i = 0; i + 2 * MaxDetourSteps < points.Length; i++)
        {
            var length = Vector2.DistanceSquared(points[i], points[i + 2 * MaxDetourSteps]);
            if (length > longest)
                (start, longest) = (i + MaxDetourSteps, length);
        }
        points[..start].Reverse();
        points[start..].Reverse();
        points.Reverse();
    }

    /// <summary>Returns the largest thorn or notch that begins at the first point, or 0 steps if there is none.</summary>
    static (int Steps, float SavedLength) FindDetour(ReadOnlySpan<Vector2> points)
    {
        var best = (0, 0f);
        var count = Math.Min(MaxDetourSteps + 1, points.Length);
        if (count < 3 || IsNearlyStraight(points[..count]))
            return best;
        for (var steps = 2; steps < count; steps++)
        {
            var width = Vector2.Distance(points[0], points[steps]);
            // The factor below 1 prefers the shortest of several detours that save the same length.
            var saved = 0.9f * steps * PointDistance - width;
            if (
                width < MaxDetourWidth
                && steps * PointDistance > width * MinDetourFactor
                && saved > best.Item2
            )
                best = (steps, saved);
        }
        return best;
    }

    /// <summary>Whether the line is too straight to contain a thorn or notch.</summary>
    static bool IsNearlyStraight(ReadOnlySpan<Vector2> points) =>
        Vector2.Distance(points[0], points[^1]) > (points.Length - 1.5f) * PointDistance;

    /// <summary>Replaces each point by the average of itself and its neighbours. This also changes the first point.</summary>
    static void AverageNeighbours()
    {
        _result.Clear();
        const int window = 2 * Neighbours + 1;
        var sum = Vector2.Zero;
        for (var i = 0; i < window - 1; i++)
        {
            sum += _points[i];
            _points.Add(_points[i]);
        }
        var points = CollectionsMarshal.AsSpan(_points);
        for (var i = window - 1; i < points.Length; i++)
        {
            sum += points[i];
            _result.Add(sum / window);
            sum -= points[i - window + 1];
        }
        (_points, _result) = (_result, _points);
    }

    static Vector2[] RemoveNeedlessPoints()
    {
        _result.Clear();
        var points = CollectionsMarshal.AsSpan(_points);
        for (var i = 0; i < points.Length; )
        {
            _result.Add(points[i]);
            var steps = 1;
            while (
                steps < MaxStepsPerEdge
                && i + steps + 1 < points.Length
                && CanReplaceByEdge(points.Slice(i, steps + 2))
            )
                steps++;
            i += steps;
        }
        return [.. _result];
    }

    static bool CanReplaceByEdge(ReadOnlySpan<Vector2> points)
    {
        var edge = points[^1] - points[0];
        var limit = Tolerance * Tolerance * edge.LengthSquared();
        foreach (var point in points[1..^1])
            if (Maths.Cross(edge, point - points[0]) is var cross && cross * cross > limit)
                return false;
        return true;
    }
}
