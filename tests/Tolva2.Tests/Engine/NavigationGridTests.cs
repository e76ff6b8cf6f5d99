namespace Tolva2.Tests.Engine;

public class NavigationGridTests : EngineTest
{
    static readonly Vector2 West = new(-9, 1);
    static readonly Vector2 East = new(9, 1);

    readonly ChainCollider _trail;
    readonly List<Vector2> _path = [];

    public NavigationGridTests() =>
        _trail = new SceneObject { Layer = 9 }.Add(new ChainCollider { Radius = 0.5f });

    [Theory]
    [InlineData(0, -20, 0, 9)] // vertical trail: the path leads around its upper end
    [InlineData(-7, -20, 8, 9)] // diagonal trail, which the path must not slip through between two nodes
    public void Pathfinding_treats_a_trail_as_an_obstacle_and_leads_around_it(
        float fromX,
        float fromY,
        float toX,
        float toY
    )
    {
        _trail.SetPoints(new(fromX, fromY), new(toX, toY));
        var grid = MakeGrid();

        Assert.True(grid.TryFindPath(West, East, _path));
        for (var i = 1; i < _path.Count; i++)
            Assert.Null(Physics.FindFirstAt((_path[i - 1] + _path[i]) / 2));
        Assert.Contains(_path, place => place.Y > 8);
    }

    [Fact]
    public void Pathfinding_cannot_cross_a_trail_until_the_trail_is_cleared()
    {
        var grid = MakeGrid();
        var line = Enumerable.Range(0, 81).Select(i => new Vector2(0.3f, i * 0.5f - 20)).ToArray();
        foreach (var point in line)
        {
            _trail.Add(point);
            grid.Update(Bounds.Around(point, 0.25f));
        }
        Assert.False(grid.TryFindPath(West, East, _path));
        Assert.True(grid.TryFindPath(West, East, _path, ignoresObstacles: true));
        Assert.Equal(
            grid.WalkableNodeCount,
            grid.CountReachableNodes(West) + grid.CountReachableNodes(East)
        );
        Assert.Equal(new(3, 1), grid.FindNearestWalkable(new(1.5f, 1)));

        _trail.Clear();
        foreach (var point in line)
            grid.Update(Bounds.Around(point, 0.25f));
        Assert.True(grid.TryFindPath(West, East, _path));
        Assert.Equal(10, _path.Count);
    }

    static NavigationGrid MakeGrid() =>
        new(
            new(new(-20), new(20)),
            isGround: _ => true,
            isFree: position => Physics.FindFirstAt(position, radius: 0.5f) is null
        );
}
