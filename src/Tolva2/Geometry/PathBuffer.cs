using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>A list of paths that are filled again and again.</summary>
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

    /// <summary>An empty path that is not in the list yet.</summary>
    public Path64 Next()
    {
        if (_usedCount == _reusablePaths.Count)
            _reusablePaths.Add([]);
        var path = _reusablePaths[_usedCount++];
        path.Clear();
        return path;
    }
}
