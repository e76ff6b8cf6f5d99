namespace Tolva2.Tests.Engine;

public class BodyTests : EngineTest
{
    const float Radius = 0.5f;

    [Theory]
    [InlineData(5)]
    [InlineData(60)]
    [InlineData(100_000)]
    public void A_body_cannot_pass_through_a_thin_wall_at_any_speed(float speed)
    {
        var wall = AddWall(new(10, -50), new(10, 50));
        var body = AddBody(Vector2.Zero);

        body.Velocity = new(speed, 0);
        RunFrames(count: 200);

        Assert.Equal(10 - Radius, body.Position.X, 0.01f);
        Assert.True(body.Get<CircleCollider>()!.IsWithin(0.01f, wall.ClosestPoint(default)));
    }

    [Fact]
    public void A_body_that_slides_along_a_wall_reports_a_single_contact_until_it_leaves_the_wall()
    {
        AddWall(new(10, -50), new(10, 50));
        var body = AddBody(new(9, 0));
        var touch = body.Object.Add<ContactCounter>();

        body.Velocity = new(6, 6);
        RunFrames(count: 60);
        Assert.Equal(6, body.Position.Y, 0.1f);
        Assert.Equal((1, 0), (touch.BeginCount, touch.EndCount));

        body.Velocity = new(-6, 0);
        RunFrames();
        Assert.Equal((1, 1), (touch.BeginCount, touch.EndCount));
    }

    [Theory]
    [InlineData(160)]
    [InlineData(90)]
    [InlineData(20)]
    public void A_body_pressed_into_a_corner_stands_still(float degrees)
    {
        var wall = AddWall(
            Maths.Direction(degrees / 2) * 50,
            Vector2.Zero,
            Maths.Direction(-degrees / 2) * 50
        );
        var body = AddBody(new(20, 0.3f));
        body.Velocity = new(-10, 0);
        RunFrames(count: 200);
        var place = body.Position;

        RunFrames();

        Assert.Equal(place, body.Position);
        Assert.False(wall.IsWithin(Radius * 0.99f, place.XY()));
        Assert.True(wall.IsWithin(Radius * 1.3f, place.XY()));
    }

    [Fact]
    public void Bodies_never_leave_an_arena_with_a_jagged_outline()
    {
        var coast = MakeStar(pointCount: 40, innerRadius: 20, outerRadius: 30);
        var arena = new SceneObject().Add(new PolygonCollider { BlocksMovement = true });
        arena.SetOutline([new(-50, -50), new(50, -50), new(50, 50), new(-50, 50)], coast);
        var inside = new SceneObject { IsActive = false }.Add<PolygonCollider>();
        inside.SetOutline(coast);
        var bodies = new PhysicsBody[10];
        for (var i = 0; i < bodies.Length; i++)
            bodies[i] = AddBody(new(i, 0));

        for (var frame = 0; frame < 2000; frame++)
        {
            foreach (var body in bodies)
                if (frame % 20 == 0)
                    body.Velocity = Maths.Direction((Dice.Game.Next() * 360)) * 40;
            RunFrames();
            foreach (var body in bodies)
                Assert.True(
                    inside.Contains(body.Position.XY())
                        && !arena.IsWithin(Radius * 0.99f, body.Position.XY()),
                    $"frame {frame}: {body.Position}"
                );
        }
    }

    [Fact]
    public void A_body_covered_by_a_new_wall_is_pushed_out()
    {
        var body = AddBody(new(9, 0));
        var arena = new SceneObject().Add(new PolygonCollider { BlocksMovement = true });
        arena.SetOutline(
            [new(-50, -50), new(50, -50), new(50, 50), new(-50, 50)],
            [new(-5, -5), new(5, -5), new(5, 5), new(-5, 5)]
        );
        RunFrames();
        Assert.Equal(new(5 - Radius, 0, 0), body.Position, new ToleranceComparer());
    }

    [Fact]
    public void A_wall_that_one_body_is_set_to_ignore_still_stops_all_other_bodies()
    {
        var wall = AddWall(new(10, -50), new(10, 50));
        var (owner, stranger) = (AddBody(new(9, 0)), AddBody(new(9, 5)));
        owner.IgnoreCollisionsWith(wall);
        owner.Velocity = stranger.Velocity = new(60, 0);
        RunFrames(count: 30);
        Assert.Equal((39, 9.5f), (MathF.Round(owner.Position.X), stranger.Position.X));
    }

    static PhysicsBody AddBody(Vector2 position)
    {
        var thing = new SceneObject { Position = position.WithZ(0) };
        thing.Add(new CircleCollider { Radius = Radius });
        return thing.Add<PhysicsBody>();
    }

    static ChainCollider AddWall(params ReadOnlySpan<Vector2> points)
    {
        var wall = new SceneObject().Add(new ChainCollider { BlocksMovement = true });
        wall.SetPoints(points);
        return wall;
    }

    static Vector2[] MakeStar(int pointCount, float innerRadius, float outerRadius)
    {
        var ring = new Vector2[pointCount * 2];
        for (var i = 0; i < ring.Length; i++)
            ring[i] =
                Maths.Direction(180f * i / pointCount) * (i % 2 == 0 ? innerRadius : outerRadius);
        return ring;
    }

    sealed class ContactCounter : Component
    {
        public int BeginCount { get; private set; }
        public int EndCount { get; private set; }

        protected override void OnContactBegan(Collider own, Collider other) => BeginCount++;

        protected override void OnContactEnded(Collider own, Collider other) => EndCount++;
    }
}
