using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>A list of paths for the clipping library. The path objects are reused, to avoid allocations.</summary>
sealed class PathBuffer
{
    readonly List<Path64> _reusablePaths = [];
    int _usedCount;

    public Paths64 Paths { get; } = [];

    public void Clear()
    {
        Paths.Clear();
        _usedCount = 0;
    }

    /// <summary>Returns an empty path. The caller fills it and adds it to <see cref="Paths"/>.</summary>
    public Path64 GetEmptyPath()
    {
        if (_usedCount == _reusablePaths.Count)
            _reusablePaths.Add([]);
        var path = _reusablePaths[_usedCount++];
        path.Clear();
        return path;
    }
}
