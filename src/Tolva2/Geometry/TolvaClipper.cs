using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>
/// Joins, cuts and compares outlines; everything that paints goes through here. It does not matter in which direction an
/// outline runs. What comes back is ready to be land: rings without holes that never touch themselves, with a point at least
/// every unit, the largest first.
/// </summary>
public static class TolvaClipper
{
    /// <summary>Less than this, in square units, is what rounding leaves along a common border.</summary>
    const double LeastArea = 0.001;

    static readonly Clipper64 Engine = new();
    static readonly PathBuffer Subjects = new();
    static readonly PathBuffer Clips = new();
    static readonly PathBuffer Lands = new();
    static readonly Paths64 Solution = [];

    static readonly Comparison<Path64> ByArea = static (a, b) => AreaOf(b).CompareTo(AreaOf(a));

    /// <summary>The outline around both; the larger one where they do not meet.</summary>
    public static Vector2[] Union(IReadOnlyList<Vector2> subject, IReadOnlyList<Vector2> clip) =>
        Clip([subject], [clip], ClipType.Union);

    /// <summary>What both cover, or the largest piece of it; empty where they do not meet.</summary>
    public static Vector2[] Intersection(
        IReadOnlyList<Vector2> subject,
        IReadOnlyList<Vector2> clip
    ) => Clip([subject], [clip], ClipType.Intersection);

    /// <summary>The largest piece of the result, or an empty outline.</summary>
    public static Vector2[] Clip(
        ReadOnlySpan<IReadOnlyList<Vector2>> subjects,
        ReadOnlySpan<IReadOnlyList<Vector2>> clips,
        ClipType type
    )
    {
        Solve(subjects, clips, type);
        FindLands();
        return Lands.Paths is [var largest, ..] ? largest.ToOutline() : [];
    }

    /// <summary>Every piece of the result.</summary>
    public static List<Vector2[]> ClipAll(
        IReadOnlyList<Vector2> subject,
        IReadOnlyList<Vector2> clip,
        ClipType type
    ) => ClipAll([subject], [clip], type);

    public static List<Vector2[]> ClipAll(
        ReadOnlySpan<IReadOnlyList<Vector2>> subjects,
        ReadOnlySpan<IReadOnlyList<Vector2>> clips,
        ClipType type
    )
    {
        Solve(subjects, clips, type);
        FindLands();
        return Lands.Paths.ConvertAll(static land => land.ToOutline());
    }

    public static bool IsOverlapping(IReadOnlyList<Vector2> subject, IReadOnlyList<Vector2> clip) =>
        TryGetOverlapSurfaceArea(subject, clip, out _);

    public static bool TryGetOverlapSurfaceArea(
        IReadOnlyList<Vector2> subject,
        IReadOnlyList<Vector2> clip,
        out float area
    )
    {
        Solve([subject], [clip], ClipType.Intersection);
        var sum = 0.0;
        foreach (var ring in Solution)
            sum += AreaOf(ring);
        area = sum < LeastArea ? 0 : (float)sum;
        return area > 0;
    }

    static void Solve(
        ReadOnlySpan<IReadOnlyList<Vector2>> subjects,
        ReadOnlySpan<IReadOnlyList<Vector2>> clips,
        ClipType type
    )
    {
        Engine.Clear();
        Engine.AddSubject(Read(subjects, Subjects));
        Engine.AddClip(Read(clips, Clips));
        if (Engine.Execute(type, FillRule.NonZero, Solution))
            return;
        Solution.Clear();
        Log.Error($"{type} of {subjects.Length} and {clips.Length} outlines failed");
    }

    static Paths64 Read(ReadOnlySpan<IReadOnlyList<Vector2>> outlines, PathBuffer into)
    {
        into.Clear();
        foreach (var outline in outlines)
        {
            var path = into.Next();
            path.Read(outline);
            into.Paths.Add(path);
        }
        return into.Paths;
    }

    static void FindLands()
    {
        Lands.Clear();
        foreach (var ring in Solution)
        {
            var land = Lands.Next();
            land.ReadDensely(ring);
            TouchingRings.Part(land, Lands.Paths);
        }
        // A hole has an area below zero.
        Lands.Paths.RemoveAll(static ring => AreaOf(ring) < LeastArea);
        Lands.Paths.Sort(ByArea);
    }

    static double AreaOf(Path64 ring) =>
        Clipper.Area(ring) / ((double)ClipperGrid.Scale * ClipperGrid.Scale);
}
