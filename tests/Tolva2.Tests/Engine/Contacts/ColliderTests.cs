namespace Tolva2.Tests.Engine;

public class ColliderTests : EngineTest
{
    static readonly Vector2[] Outer = [new(-5, -5), new(5, -5), new(5, 5), new(-5, 5)];
    static readonly Vector2[] Hole = [new(-3, -3), new(3, -3), new(3, 3), new(-3, 3)];

    [Theory]
    [InlineData("disc", "disc", 1.9f, true)]
    [InlineData("disc", "disc", 2.1f, false)]
    [InlineData("disc", "frame", 0, false)] // inside the hole of the frame
    [InlineData("disc", "frame", 2.1f, true)]
    [InlineData("disc", "frame", 4, true)]
    [InlineData("disc", "frame", 6.1f, false)]
    [InlineData("dot", "square", 0, true)] // completely inside
    [InlineData("dot", "frame", 0, false)]
    [InlineData("square", "dot", 4.9f, true)]
    [InlineData("line", "disc", 1.4f, true)] // the disc has a radius of 1, and the line of 0.5
    [InlineData("line", "disc", 1.6f, false)]
    [InlineData("line", "square", 5.4f, true)]
    [InlineData("line", "square", 0, true)] // the line crosses the square far from its corners
    [InlineData("line", "line", 1.1f, false)]
    [InlineData("double disc", "disc", 2.9f, true)]
    [InlineData("double disc", "disc", 3.1f, false)]
    public void Colliders_of_all_shapes_detect_whether_they_touch_each_other(
        string one,
        string other,
        float distance,
        bool shouldTouch
    )
    {
        var (a, b) = (AddCollider(one), AddCollider(other));
        b.Position = new(distance, 0, 0);
        Assert.Equal((shouldTouch, shouldTouch), (a.Touches(b), b.Touches(a)));
    }

    [Fact]
    public void A_collider_with_many_edges_finds_the_same_nearest_point_as_a_check_of_every_edge()
    {
        var ring = new Vector2[200];
        for (var i = 0; i < ring.Length; i++)
            ring[i] = Maths.Direction(i * 360f / ring.Length) * Dice.Game.Between(5, 10);
        var outline = new SceneObject().Add<PolygonCollider>();
        outline.SetOutline(ring);
        var chain = new SceneObject().Add<ChainCollider>();
        foreach (var point in ring)
            chain.Add(point);

        for (var i = 0; i < 2000; i++)
        {
            var place = Dice.Game.PickPointInUnitCircle() * 12;
            var (isInside, nearest) = (false, float.MaxValue);
            for (var n = 0; n < ring.Length; n++)
            {
                var edge = new LineSegment(ring[n], ring[(n + 1) % ring.Length]);
                isInside ^= edge.CrossesRayToRight(place);
                if (n < ring.Length - 1)
                    nearest = MathF.Min(nearest, Vector2.Distance(place, edge.ClosestPoint(place)));
            }
            Assert.Equal(isInside, outline.Contains(place));
            Assert.Equal(nearest, Vector2.Distance(place, chain.ClosestPoint(place)), 1e-4f);
        }
    }

    [Fact]
    public void Overlap_queries_notice_moved_or_disabled_or_destroyed_colliders_immediately()
    {
        var elder = AddCollider("disc");
        var younger = AddCollider("square");
        var found = new List<Collider>();

        Physics.OverlapCircle(new(5.5f, 0), 1, found);
        Assert.Equal([younger], found);

        elder.Object.Position = new(5, 0, 0);
        Physics.OverlapCircle(new(5.5f, 0), 1, found);
        Assert.Equal([elder, younger], found);

        younger.Object.Layer = 7;
        Physics.OverlapCircle(new(5.5f, 0), 1, found, ContactLayers.MakeLayerMask(7, 9));
        Assert.Equal([younger], found);

        younger.Enabled = false;
        Assert.Same(elder, Physics.FindFirstAt(new(4.5f, 0)));
        elder.Object.Destroy();
        Assert.Null(Physics.FindFirstAt(new(4.5f, 0)));
        Assert.True(younger.Contains(new(4.5f, 0)));
    }

    [Fact]
    public void A_raycast_returns_the_colliders_it_hits_from_near_to_far_up_to_its_length()
    {
        var square = AddCollider("square");
        var line = AddCollider("line");
        line.Object.Position = new(-10, 0, 0);
        var disc = AddCollider("disc");
        disc.Object.Position = new(-20, 0.6f, 0);
        var hits = new List<RayHit>();

        Physics.Raycast(new(-20, 0), new(3, 0), 16, hits);
        Assert.Equal([disc, line, square], hits.Select(hit => hit.Collider));
        Assert.Equal([0, 9.5f, 15], hits.Select(hit => hit.Distance));

        Physics.Raycast(new(-20, 0), new(3, 0), 14.9f, hits);
        Assert.Equal(2, hits.Count);

        Physics.Raycast(new(-10.2f, 0), Vector2.Zero, 1, hits);
        Assert.Equal([line], hits.Select(hit => hit.Collider));
    }

    static Collider AddCollider(string kind)
    {
        var thing = new SceneObject(kind);
        if (kind == "double disc")
            thing.LocalScale = new(2);
        Collider shape = kind switch
        {
            "disc" or "double disc" => new CircleCollider { Radius = 1 },
            "dot" => new CircleCollider { Radius = 0.1f },
            "line" => new ChainCollider { Radius = 0.5f },
            _ => new PolygonCollider(),
        };
        thing.Add(shape);
        (shape as ChainCollider)?.SetPoints(new(0, -20), new(0, 20));
        (shape as PolygonCollider)?.SetOutline(kind == "frame" ? [Outer, Hole] : [Outer]);
        return shape;
    }
}
