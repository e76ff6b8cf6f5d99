using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>
/// Joins, cuts and compares outlines. The results can be used as land: they have no holes, at least one point per world unit, and
/// the largest comes first. A union fills holes; a difference connects them to the border by a narrow slit. Only one thread may
/// use this class at a time.
/// </summary>
public static class TolvaClipper
{
    /// <summary>Area in square world units below which pieces are ignored, because they are only rounding errors.</summary>
    const double MinArea = 0.001;

    /// <summary>Area in square world units below which holes are filled, instead of being connected to the border.</summary>
    const double MinHoleArea = 0.01;

    /// <summary>Half the width of a slit, which is so narrow that a player who runs across it does not notice.</summary>
    const float SlitRadius = 0.02f;

    static Clipper64 _engine = new();
    static PathBuffer _subjects = new();
    static PathBuffer _clips = new();
    static PathBuffer _lands = new();
    static Paths64 _solution = [];

    static readonly Comparison<Path64> ByArea = static (a, b) => GetArea(b).CompareTo(GetArea(a));

    /// <summary>Returns both outlines as one. If they do not meet, returns only the larger one.</summary>
    public static Vector2[] Union(IReadOnlyList<Vector2> subject, IReadOnlyList<Vector2> clip) =>
        Clip([subject], [clip], ClipType.Union);

    /// <summary>Returns the largest piece that both outlines cover, or an empty outline if they do not meet.</summary>
    public static Vector2[] Intersection(
        IReadOnlyList<Vector2> subject,
        IReadOnlyList<Vector2> clip
    ) => Clip([subject], [clip], ClipType.Intersection);

    /// <summary>Returns the largest piece of the result, or an empty outline.</summary>
    public static Vector2[] Clip(
        ReadOnlySpan<IReadOnlyList<Vector2>> subjects,
        ReadOnlySpan<IReadOnlyList<Vector2>> clips,
        ClipType type
    )
    {
        ClipOutlines(subjects, clips, type);
        CollectLandsWithoutHoles();
        return _lands.Paths is [var largest, ..] ? largest.ToOutline() : [];
    }

    /// <summary>Returns all pieces of the result, the largest first.</summary>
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
        CollectLandsWithoutHoles();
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
        CopyOutlines([subject], _subjects);
        CopyOutlines([clip], _clips);
        // Neighbouring lands have long borders, but little or nothing in common.
        OutlineTrimmer.TrimToBoundsOf(_subjects.Paths, _clips.Paths);
        OutlineTrimmer.TrimToBoundsOf(_clips.Paths, _subjects.Paths);
        ClipPaths(ClipType.Intersection);
        var sum = 0.0;
        foreach (var ring in _solution)
            sum += GetArea(ring);
        area = sum < MinArea ? 0 : (float)sum;
        return area > 0;
    }

    /// <summary>Frees the memory that was needed for large outlines.</summary>
    internal static void FreeBuffers()
    {
        _engine = new();
        _subjects = new();
        _clips = new();
        _lands = new();
        _solution = [];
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
        ClipPaths(type);
        if (type != ClipType.Difference)
            return;
        // Connect one hole at a time, because a slit may lead through another hole and connect that one too.
        for (var i = _solution.Count; i > 0 && _solution.Find(IsHole) is { } hole; i--)
        {
            ConnectHoleToBorder(hole);
            ClipPaths(type);
        }
    }

    static bool IsHole(Path64 ring) => GetArea(ring) < -MinHoleArea;

    /// <summary>Returns all outlines that are larger than the hole. The border around the hole is always among them.</summary>
    static IEnumerable<Path64> FindBordersAround(Path64 hole) =>
        _solution.Where(ring => GetArea(ring) > -GetArea(hole));

    /// <summary>Prepares a slit from the hole to the nearest border, which the next <see cref="ClipPaths"/> cuts out.</summary>
    static void ConnectHoleToBorder(Path64 hole)
    {
        var borders = FindBordersAround(hole).Select(ClipperGrid.ToOutline);
        var slit = _clips.GetEmptyPath();
        slit.AddOutline(
            ConnectingStrip.MakeStripToNearestOutline(hole.ToOutline(), borders, SlitRadius)
        );
        _clips.Paths.Add(slit);
    }

    static void ClipPaths(ClipType type)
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
        Log.Error(
            $"{type} of {_subjects.Paths.Count} and {_clips.Paths.Count} outlines failed, so the result is empty"
        );
    }

    /// <summary>Restores narrow pieces of land that rounding has turned into holes. A real hole has land around it.</summary>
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
            var path = into.GetEmptyPath();
            path.AddOutline(outline);
            into.Paths.Add(path);
        }
    }

    static void CollectLandsWithoutHoles()
    {
        _lands.Clear();
        foreach (var ring in _solution)
        {
            var land = _lands.GetEmptyPath();
            land.AddSubdividedOutline(ring);
            SelfTouchingOutlines.SplitOutline(land, _lands.Paths);
        }
        // This also removes holes, because their area is negative.
        _lands.Paths.RemoveAll(static ring => GetArea(ring) < MinArea);
        _lands.Paths.Sort(ByArea);
    }

    static double GetArea(Path64 ring) =>
        Clipper.Area(ring) / ((double)ClipperGrid.Scale * ClipperGrid.Scale);
}
