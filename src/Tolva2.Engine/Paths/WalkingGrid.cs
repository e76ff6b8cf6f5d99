using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Nodes over a part of the world, those on which one can walk, and the shortest ways over them.</summary>
public sealed class WalkingGrid
{
    const int Straight = 10;
    const int Diagonal = 14;

    /// <summary>A search that has looked at so many nodes asks whether there is a way at all.</summary>
    const int Patience = 60;

    /// <summary>Those beside a node first, then those across.</summary>
    static readonly (int X, int Y, int Cost)[] Neighbours =
    [
        (1, 0, Straight),
        (0, 1, Straight),
        (-1, 0, Straight),
        (0, -1, Straight),
        (1, 1, Diagonal),
        (-1, 1, Diagonal),
        (-1, -1, Diagonal),
        (1, -1, Diagonal),
    ];

    readonly Func<Vector2, bool> _isFree;
    readonly bool[] _ground;
    readonly bool[] _walkable;
    readonly int[] _cost;
    readonly int[] _from;
    readonly int[] _visit;
    readonly int[] _flooded;
    readonly List<int> _flood = [];
    readonly PriorityQueue<int, long> _open = new();
    readonly Vector2 _corner;
    readonly float _nodeSize;
    readonly int _width;
    readonly int _height;
    int _search;

    /// <summary>A grid in which nobody walks where a collider of these layers lies.</summary>
    public WalkingGrid(Bounds area, uint obstacles, float nodeSize = 2)
        : this(
            area,
            static _ => true,
            place => Contacts.FirstAt(place, nodeSize / 4, obstacles) is null,
            nodeSize
        ) { }

    /// <param name="isGround">Whether there is something to walk on; that never changes, so it is asked once for each node.</param>
    /// <param name="isFree">Whether nothing is in the way there.</param>
    public WalkingGrid(
        Bounds area,
        Func<Vector2, bool> isGround,
        Func<Vector2, bool>? isFree = null,
        float nodeSize = 2
    )
    {
        _isFree = isFree ?? (static _ => true);
        _corner = area.Min;
        _nodeSize = nodeSize;
        _width = Math.Max(1, (int)MathF.Ceiling(area.Size.X / nodeSize));
        _height = Math.Max(1, (int)MathF.Ceiling(area.Size.Y / nodeSize));
        var count = _width * _height;
        _ground = new bool[count];
        for (var node = 0; node < count; node++)
            _ground[node] = isGround(CentreOf(node));
        _walkable = new bool[count];
        _cost = new int[count];
        _from = new int[count];
        _visit = new int[count];
        _flooded = new int[count];
        Update(area);
    }

    /// <summary>How many nodes there are on which one can walk.</summary>
    public int WalkableCount => _walkable.Count(isWalkable => isWalkable);

    /// <summary>Looks anew at the nodes in a part of the grid.</summary>
    public void Update(Bounds part)
    {
        // What lies in the part may also reach the centres of the nodes around it.
        var reach = part.Grown(_nodeSize / 2);
        var (left, bottom) = CellAt(reach.Min);
        var (right, top) = CellAt(reach.Max);
        for (var y = bottom; y <= top; y++)
        for (var x = left; x <= right; x++)
        {
            var node = y * _width + x;
            _walkable[node] = _ground[node] && _isFree(CentreOf(node));
        }
    }

    /// <summary>Beyond the grid the nearest node answers.</summary>
    public bool IsWalkable(Vector2 place)
    {
        var (x, y) = CellAt(place);
        return _walkable[y * _width + x];
    }

    /// <summary>The centre of the nearest node on which one can walk; null where there is none.</summary>
    public Vector2? NearestWalkable(Vector2 place)
    {
        var node = Nearest(_walkable, place);
        return node < 0 ? null : CentreOf(node);
    }

    /// <summary>Writes the way from one place to the other into the list; false where there is none.</summary>
    /// <param name="overObstacles">Leads over all ground, whatever lies there.</param>
    public bool TryFindPath(
        Vector2 from,
        Vector2 to,
        List<Vector2> path,
        bool overObstacles = false
    )
    {
        path.Clear();
        var nodes = overObstacles ? _ground : _walkable;
        var (start, goal) = (Nearest(nodes, from), Nearest(nodes, to));
        if (start < 0 || goal < 0 || !Search(nodes, start, goal))
            return false;
        for (var node = goal; node != start; node = _from[node])
            path.Add(CentreOf(node));
        path.Add(CentreOf(start));
        path.Reverse();
        return true;
    }

    /// <summary>How many nodes can be reached from this place.</summary>
    public int CountReachable(Vector2 from)
    {
        var start = Nearest(_walkable, from);
        if (start < 0)
            return 0;
        Search(_walkable, start, goal: -1);
        return _visit.Count(visit => visit == _search);
    }

    bool Search(bool[] nodes, int start, int goal)
    {
        _search++;
        _open.Clear();
        Reach(start, start, 0, goal);
        for (var looked = 0; _open.TryDequeue(out var node, out _); looked++)
        {
            if (node == goal)
                return true;
            if (looked == Patience && goal >= 0 && !IsConnected(nodes, goal))
                return false;
            var (x, y) = (node % _width, node / _width);
            foreach (var (dx, dy, cost) in Neighbours)
            {
                if (!CanStep(nodes, x, y, dx, dy))
                    continue;
                var next = (y + dy) * _width + x + dx;
                var total = _cost[node] + cost;
                if (_visit[next] != _search || total < _cost[next])
                    Reach(next, node, total, goal);
            }
        }
        return false;
    }

    /// <summary>
    /// Whether one comes from the goal to anything that the search has reached. Where a trail closes the way, most goals lie in
    /// the smaller part. Steps across lead nowhere that others do not.
    /// </summary>
    bool IsConnected(bool[] nodes, int goal)
    {
        _flood.Clear();
        _flood.Add(goal);
        _flooded[goal] = _search;
        for (var i = 0; i < _flood.Count; i++)
        {
            var node = _flood[i];
            if (_visit[node] == _search)
                return true;
            var (x, y) = (node % _width, node / _width);
            foreach (var (dx, dy, _) in Neighbours.AsSpan(0, 4))
            {
                var next = node + dy * _width + dx;
                if (!IsOneOf(nodes, x + dx, y + dy) || _flooded[next] == _search)
                    continue;
                _flooded[next] = _search;
                _flood.Add(next);
            }
        }
        return false;
    }

    void Reach(int node, int from, int cost, int goal)
    {
        _visit[node] = _search;
        _from[node] = from;
        _cost[node] = cost;
        // Of ways that seem equally long, the one that has come farther is looked at first.
        var left = Estimate(node, goal);
        _open.Enqueue(node, ((long)(cost + left) << 32) + left);
    }

    /// <summary>Diagonal steps must not cut the corner of an obstacle.</summary>
    bool CanStep(bool[] nodes, int x, int y, int dx, int dy) =>
        IsOneOf(nodes, x + dx, y + dy)
        && (dx == 0 || dy == 0 || (IsOneOf(nodes, x + dx, y) && IsOneOf(nodes, x, y + dy)));

    bool IsOneOf(bool[] nodes, int x, int y) =>
        x >= 0 && y >= 0 && x < _width && y < _height && nodes[y * _width + x];

    int Estimate(int node, int goal)
    {
        if (goal < 0)
            return 0;
        var dx = Math.Abs(node % _width - goal % _width);
        var dy = Math.Abs(node / _width - goal / _width);
        return Straight * Math.Max(dx, dy) + (Diagonal - Straight) * Math.Min(dx, dy);
    }

    int Nearest(bool[] nodes, Vector2 place)
    {
        var (x, y) = CellAt(place);
        if (nodes[y * _width + x])
            return y * _width + x;
        var (best, bestDistance) = (-1, float.MaxValue);
        var widest = Math.Max(_width, _height);
        for (
            var ring = 1;
            ring < widest && (best < 0 || (ring - 1) * _nodeSize < bestDistance);
            ring++
        )
        for (var dy = -ring; dy <= ring; dy++)
        for (var dx = -ring; dx <= ring; dx += Math.Abs(dy) == ring ? 1 : 2 * ring)
        {
            if (!IsOneOf(nodes, x + dx, y + dy))
                continue;
            var node = (y + dy) * _width + x + dx;
            var distance = Vector2.Distance(CentreOf(node), place);
            if (distance < bestDistance)
                (best, bestDistance) = (node, distance);
        }
        return best;
    }

    (int X, int Y) CellAt(Vector2 place) =>
        (
            Math.Clamp((int)MathF.Floor((place.X - _corner.X) / _nodeSize), 0, _width - 1),
            Math.Clamp((int)MathF.Floor((place.Y - _corner.Y) / _nodeSize), 0, _height - 1)
        );

    Vector2 CentreOf(int node) =>
        _corner + new Vector2(node % _width + 0.5f, node / _width + 0.5f) * _nodeSize;
}
