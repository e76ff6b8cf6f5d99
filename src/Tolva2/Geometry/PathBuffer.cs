using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>A list of paths that are filled again and again.</summary>
sealed class PathBuffer
{
    readonly List<Path64> _own = [];
    int _used;

    public Paths64 Paths { get; } = [];

    public void Clear()
    {
        Paths.Clear();
        _used = 0;
    }

    /// <summary>An empty path that is not in the list yet.</summary>
    public Path64 Next()
    {
        if (_used == _own.Count)
            _own.Add([]);
        var path = _own[_used++];
        path.Clear();
        return path;
    }
}
