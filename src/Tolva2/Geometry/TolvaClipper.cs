using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>
/// Joins, cuts and compares outlines; everything that paints goes through here. It does not matter in which direction an
/// outline runs. What comes back is ready to be land: rings without holes that never touch themselves, with a point at least
/// every unit, the largest first. What a union encloses belongs to it; what was taken from the middle stays out, and a slit
/// leads there. Only one thread may clip at a time.
/// </summary>
public static class TolvaClipper
{
    /// <summary>Less than this, in square units, is what rounding leaves along a common border.</summary>
    const double MinArea = 0.001;

    /// <summary>A smaller hole is not worth a slit.</summary>
    const double MinHoleArea = 0.01;

    /// <summary>Whoever runs across a slit does not notice that he left his land.</summary>
    const float SlitRadius = 0.02f;

    static Clipper64 _engine = new();
    static PathBuffer _subjects = new();
    static PathBuffer _clips = new();
    static PathBuffer _lands = new();
    static Paths64 _solution = [];

    static readonly Comparison<Path64> ByArea = static (a, b) => GetArea(b).CompareTo(GetArea(a));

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
        ClipOutlines(subjects, clips, type);
        BuildLands();
        return _lands.Paths is [var largest, ..] ? largest.ToOutline() : [];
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
        ClipOutlines(subjects, clips, type);
        BuildLands();
        return _lands.Paths.ConvertAll(static land => land.ToOutline());
    }

    public static bool IsOverlapping(IReadOnlyList<Vector2> subject, IReadOnlyList<Vector2> clip) =>
        TryGetOverlapSurfaceArea(subject, clip, out _);

    public static bool TryGetOverlapSurfaceArea(
        IReadOnlyList<Vector2> subject,
        IReadOnlyList<Vector2> clip,
        out float area
    )
    {
        ClipOutlines([subject], [clip], ClipType.Intersection);
        var sum = 0.0;
        foreach (var ring in _solution)
            sum += GetArea(ring);
        area = sum < MinArea ? 0 : (float)sum;
        return area > 0;
    }

    /// <summary>Gives back the room that the largest outlines have taken.</summary>
    internal static void FreeBuffers()
    {
        (_engine, _subjects, _clips, _lands, _solution) = (new(), new(), new(), new(), []);
        SelfTouchingOutlines.FreeBuffers();
    }

    static void ClipOutlines(
        ReadOnlySpan<IReadOnlyList<Vector2>> subjects,
        ReadOnlySpan<IReadOnlyList<Vector2>> clips,
        ClipType type
    )
    {
        CopyOutlines(subjects, _subjects);
        CopyOutlines(clips, _clips);
        Execute(type);
        if (type != ClipType.Difference)
            return;
        // One after the other, since a slit may lead through another hole.
        for (var i = _solution.Count; i > 0 && _solution.Find(IsHole) is { } hole; i--)
        {
            ConnectHoleToBorder(hole);
            Execute(type);
        }
    }

    static bool IsHole(Path64 ring) => GetArea(ring) < -MinHoleArea;

    /// <summary>What is smaller lies in the hole, or farther away than the border around it.</summary>
    static IEnumerable<Path64> FindBordersAround(Path64 hole) =>
        _solution.Where(ring => GetArea(ring) > -GetArea(hole));

    /// <summary>Takes away what leads from the hole to the nearest border around it.</summary>
    static void ConnectHoleToBorder(Path64 hole)
    {
        var borders = FindBordersAround(hole).Select(ClipperGrid.ToOutline);
        var slit = _clips.Next();
        slit.AddOutline(
            ConnectingStrip.MakeToNearestOutline(hole.ToOutline(), borders, SlitRadius)
        );
        _clips.Paths.Add(slit);
    }

    static void Execute(ClipType type)
    {
        _engine.Clear();
        _engine.AddSubject(_subjects.Paths);
        _engine.AddClip(_clips.Paths);
        if (_engine.Execute(type, FillRule.NonZero, _solution))
        {
            ReverseFalseHoles();
            return;
        }
        _solution.Clear();
        Log.Error($"{type} of {_subjects.Paths.Count} and {_clips.Paths.Count} outlines failed");
    }

    /// <summary>Where borders nearly meet, rounding may turn a narrow piece of land inside out. A hole has land around it.</summary>
    static void ReverseFalseHoles()
    {
        foreach (var ring in _solution)
            if (IsHole(ring) && !FindBordersAround(ring).Any())
                ring.Reverse();
    }

    static void CopyOutlines(ReadOnlySpan<IReadOnlyList<Vector2>> outlines, PathBuffer into)
    {
        into.Clear();
        foreach (var outline in outlines)
        {
            var path = into.Next();
            path.AddOutline(outline);
            into.Paths.Add(path);
        }
    }

    static void BuildLands()
    {
        _lands.Clear();
        foreach (var ring in _solution)
        {
            var land = _lands.Next();
            land.AddSubdividedOutline(ring);
            SelfTouchingOutlines.Part(land, _lands.Paths);
        }
        // A hole has an area below zero.
        _lands.Paths.RemoveAll(static ring => GetArea(ring) < MinArea);
        _lands.Paths.Sort(ByArea);
    }

    static double GetArea(Path64 ring) =>
        Clipper.Area(ring) / ((double)ClipperGrid.Scale * ClipperGrid.Scale);
}
