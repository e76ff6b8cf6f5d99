using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>
/// Joins, cuts and compares outlines; everything that paints goes through here. It does not matter in which direction an
/// outline runs. What comes back is ready to be land: evenly spaced rings, the largest first, without their holes.
/// </summary>
public static class TolvaClipper
{
    static readonly Clipper64 Engine = new();
    static readonly PathBuffer Subjects = new();
    static readonly PathBuffer Clips = new();
    static readonly Path64 Ring = [];

    /// <summary>Outer rings first, the largest first, then the holes, which have an area below zero.</summary>
    static readonly Paths64 Solution = [];

    static readonly Comparison<Path64> ByArea = static (a, b) =>
        Clipper.Area(b).CompareTo(Clipper.Area(a));

    /// <summary>The outline around both; the larger one where they do not touch.</summary>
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
        return Solution.Count > 0 ? ToLand(Solution[0]) : [];
    }

    /// <summary>Every piece of the result, the largest first.</summary>
    public static List<Vector2[]> ClipAll(
        IReadOnlyList<Vector2> subject,
        IReadOnlyList<Vector2> clip,
        ClipType type
    )
    {
        Solve([subject], [clip], type);
        var pieces = new List<Vector2[]>();
        foreach (var ring in Solution)
            if (Clipper.Area(ring) > 0 && ToLand(ring) is { Length: > 0 } piece)
                pieces.Add(piece);
        return pieces;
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
        area = (float)(Clipper.Area(Solution) / (ClipperGrid.Scale * ClipperGrid.Scale));
        return Solution.Count > 0;
    }

    static void Solve(
        ReadOnlySpan<IReadOnlyList<Vector2>> subjects,
        ReadOnlySpan<IReadOnlyList<Vector2>> clips,
        ClipType type
    )
    {
        Engine.Clear();
        Engine.AddSubject(Subjects.Fill(subjects));
        Engine.AddClip(Clips.Fill(clips));
        if (!Engine.Execute(type, FillRule.NonZero, Solution))
        {
            Log.Error($"{type} of {subjects.Length} and {clips.Length} outlines failed");
            Solution.Clear();
        }
        Pinches.Part(Solution);
        Solution.Sort(ByArea);
    }

    static Vector2[] ToLand(Path64 ring)
    {
        RingSpacing.Fill(ring, Ring);
        return Ring.Count < 3 ? [] : Ring.ToOutline();
    }

    /// <summary>Paths that are filled again and again.</summary>
    sealed class PathBuffer
    {
        readonly List<Path64> _paths = [];
        readonly Paths64 _filled = [];

        public Paths64 Fill(ReadOnlySpan<IReadOnlyList<Vector2>> outlines)
        {
            while (_paths.Count < outlines.Length)
                _paths.Add([]);
            _filled.Clear();
            for (var i = 0; i < outlines.Length; i++)
            {
                _paths[i].Read(outlines[i]);
                _filled.Add(_paths[i]);
            }
            return _filled;
        }
    }
}
