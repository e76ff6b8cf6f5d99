namespace Tolva2.Engine;

/// <summary>A grid of nodes over a part of the world, which finds the shortest path around obstacles.</summary>
public sealed class NavigationGrid
{
    const int StraightCost = 10;
    const int DiagonalCost = 14;

    /// <summary>After checking this many nodes, a search for a path tests whether the goal can be reached at all.</summary>
    const int NodesBeforeConnectionCheck = 60;

    /// <summary>Offsets to the neighbours of a node: first the four straight ones, then the diagonal ones.</summary>
    static readonly (int X, int Y, int Cost)[] Neighbours =
    [
        (1, 0, StraightCost),
        (0, 1, StraightCost),
        (-1, 0, StraightCost),
        (0, -1, StraightCost),
        (1, 1, DiagonalCost),
        (-1, 1, DiagonalCost),
        (-1, -1, DiagonalCost),
        (1, -1, DiagonalCost),
    ];

    readonly Func<Vector2, bool> _isFree;
    readonly bool[] _ground;
    readonly bool[] _walkable;
    readonly int[] _cost;
    readonly int[] _cameFrom;
    readonly int[] _visitedInSearch;
    readonly int[] _floodedInSearch;
    readonly List<int> _flood = [];
    readonly PriorityQueue<int, long> _open = new();
    readonly Vector2 _corner;
    readonly float _nodeSize;
    readonly int _width;
    readonly int _height;
    int _searchNumber;

    /// <summary>Creates a grid of nodes.</summary>
    /// <param name="isGround">
    /// Returns whether there is ground at a position. Called once for each node, because ground never changes.
    /// </param>
    /// <param name="isFree">Returns whether a position is free of obstacles. If null, there are none.</param>
    public NavigationGrid(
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
            _ground[node] = isGround(GetCentre(node));
        _walkable = new bool[count];
        _cost = new int[count];
        _cameFrom = new int[count];
        _visitedInSearch = new int[count];
        _floodedInSearch = new int[count];
        Update(area);
    }

    /// <summary>Number of nodes that have ground and are free of obstacles.</summary>
    public int WalkableNodeCount => _walkable.Count(isWalkable => isWalkable);

    /// <summary>Checks again which nodes are free of obstacles. Call this for the area where obstacles have changed.</summary>
    public void Update(Bounds changedArea)
    {
        // An obstacle at the edge of the area can also block the nodes just outside it.
        var reach = changedArea.Grown(_nodeSize / 2);
        var (left, bottom) = GetCell(reach.Min);
        var (right, top) = GetCell(reach.Max);
        for (var y = bottom; y <= top; y++)
        for (var x = left; x <= right; x++)
        {
            var node = y * _width + x;
            _walkable[node] = _ground[node] && _isFree(GetCentre(node));
        }
    }

    /// <summary>Whether the node at this position is free. Outside the grid, the nearest node counts.</summary>
    public bool IsWalkable(Vector2 position)
    {
        var (x, y) = GetCell(position);
        return _walkable[y * _width + x];
    }

    /// <summary>Returns the centre of the nearest node that is free, or null if there is none.</summary>
    public Vector2? FindNearestWalkable(Vector2 position)
    {
        var node = FindNearestNode(_walkable, position);
        return node < 0 ? null : GetCentre(node);
    }

    /// <summary>Replaces the content of the list with the shortest path. Returns false if there is none.</summary>
    /// <param name="ignoresObstacles">Whether the path may lead through obstacles.</param>
    public bool TryFindPath(
        Vector2 from,
        Vector2 to,
        List<Vector2> path,
        bool ignoresObstacles = false
    )
    {
        path.Clear();
        var nodes = ignoresObstacles ? _ground : _walkable;
        var (start, goal) = (FindNearestNode(nodes, from), FindNearestNode(nodes, to));
        if (start < 0 || goal < 0 || !SearchPath(nodes, start, goal))
            return false;
        for (var node = goal; node != start; node = _cameFrom[node])
            path.Add(GetCentre(node));
        path.Add(GetCentre(start));
        path.Reverse();
        return true;
    }

    /// <summary>Returns the number of nodes that can be reached from this position.</summary>
    public int CountReachableNodes(Vector2 from)
    {
        var start = FindNearestNode(_walkable, from);
        if (start < 0)
            return 0;
        SearchPath(_walkable, start, goal: -1);
        return _visitedInSearch.Count(visit => visit == _searchNumber);
    }

    bool SearchPath(bool[] allowedNodes, int start, int goal)
    {
        _searchNumber++;
        _open.Clear();
        AddOpenNode(start, start, 0, goal);
        for (var looked = 0; _open.TryDequeue(out var node, out _); looked++)
        {
            if (node == goal)
                return true;
            if (
                looked == NodesBeforeConnectionCheck
                && goal >= 0
                && !IsGoalReachable(allowedNodes, goal)
            )
                return false;
            var (x, y) = (node % _width, node / _width);
            foreach (var (dx, dy, cost) in Neighbours)
            {
                if (!CanStep(allowedNodes, x, y, dx, dy))
                    continue;
                var next = (y + dy) * _width + x + dx;
                var total = _cost[node] + cost;
                if (_visitedInSearch[next] != _searchNumber || total < _cost[next])
                    AddOpenNode(next, node, total, goal);
            }
        }
        return false;
    }

    /// <summary>
    /// Whether the goal is connected to a node that the search has reached. This explores the surroundings of the goal, which are
    /// usually small if obstacles cut them off. Diagonal steps are left out, because they reach no other nodes than straight
    /// ones.
    /// </summary>
    bool IsGoalReachable(bool[] allowedNodes, int goal)
    {
        _flood.Clear();
        _flood.Add(goal);
        _floodedInSearch[goal] = _searchNumber;
        for (var i = 0; i < _flood.Count; i++)
        {
            var node = _flood[i];
            if (_visitedInSearch[node] == _searchNumber)
                return true;
            var (x, y) = (node % _width, node / _width);
            foreach (var (dx, dy, _) in Neighbours.AsSpan(0, 4))
            {
                var next = node + dy * _width + dx;
                if (
                    !IsNodeAllowed(allowedNodes, x + dx, y + dy)
                    || _floodedInSearch[next] == _searchNumber
                )
                    continue;
                _floodedInSearch[next] = _searchNumber;
                _flood.Add(next);
            }
        }
        return false;
    }

    void AddOpenNode(int node, int previousNode, int cost, int goal)
    {
        _visitedInSearch[node] = _searchNumber;
        _cameFrom[node] = previousNode;
        _cost[node] = cost;
        // If two nodes promise paths of equal length, the search continues at the one closer to the goal.
        var left = EstimateCost(node, goal);
        _open.Enqueue(node, ((long)(cost + left) << 32) + left);
    }

    /// <summary>Whether a step leads to an allowed node. Diagonal steps must not cut the corner of an obstacle.</summary>
    bool CanStep(bool[] allowedNodes, int x, int y, int dx, int dy) =>
        IsNodeAllowed(allowedNodes, x + dx, y + dy)
        && (
            dx == 0
            || dy == 0
            || (IsNodeAllowed(allowedNodes, x + dx, y) && IsNodeAllowed(allowedNodes, x, y + dy))
        );

    bool IsNodeAllowed(bool[] allowedNodes, int x, int y) =>
        x >= 0 && y >= 0 && x < _width && y < _height && allowedNodes[y * _width + x];

    int EstimateCost(int node, int goal)
    {
        if (goal < 0)
            return 0;
        var dx = Math.Abs(node % _width - goal % _width);
        var dy = Math.Abs(node / _width - goal / _width);
        return StraightCost * Math.Max(dx, dy) + (DiagonalCost - StraightCost) * Math.Min(dx, dy);
    }

    int FindNearestNode(bool[] allowedNodes, Vector2 position)
    {
        var (x, y) = GetCell(position);
        if (allowedNodes[y * _width + x])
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
            if (!IsNodeAllowed(allowedNodes, x + dx, y + dy))
                continue;
            var node = (y + dy) * _width + x + dx;
            var distance = Vector2.Distance(GetCentre(node), position);
            if (distance < bestDistance)
                (best, bestDistance) = (node, distance);
        }
        return best;
    }

    (int X, int Y) GetCell(Vector2 position) =>
        (
            Math.Clamp((int)MathF.Floor((position.X - _corner.X) / _nodeSize), 0, _width - 1),
            Math.Clamp((int)MathF.Floor((position.Y - _corner.Y) / _nodeSize), 0, _height - 1)
        );

    Vector2 GetCentre(int node) =>
        _corner + new Vector2(node % _width + 0.5f, node / _width + 0.5f) * _nodeSize;
}
