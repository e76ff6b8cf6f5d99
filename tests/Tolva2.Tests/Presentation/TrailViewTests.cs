using Tolva2.Geometry;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Presentation;

public sealed class TrailViewTests : EngineTest
{
    [Theory]
    [InlineData(true)] // with arrows
    [InlineData(false)] // with stripes
    public void Drawing_a_trail_that_comes_out_from_land_allocates_no_memory_while_the_land_stays(
        bool belongsToLocalPlayer
    )
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -10) }.Add(new Camera());
        var land = new SceneObject("Land").Add(new LandView());
        land.SetOutline(Circles.MakeOutline(Vector2.Zero, 4));
        new SceneObject("Trail")
            .Add(new TrailView { BelongsToLocalPlayer = belongsToLocalPlayer, Land = land })
            .SetLine([new(4, 0), new(5, 0), new(6, 0)], new(6, 0));
        var list = new DrawList();
        for (var i = 0; i < 5; i++)
            DrawFrame();

        var before = GC.GetAllocatedBytesForCurrentThread();
        DrawFrame();

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void DrawFrame()
        {
            list.Clear();
            Renderer.CollectTriangles(camera, list);
        }
    }

    [Fact]
    public void The_trail_of_a_dead_bot_does_not_reach_over_its_land_when_that_land_is_gone()
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -10) }.Add(new Camera());
        var land = new SceneObject("Land").Add(new LandView());
        land.SetOutline(Circles.MakeOutline(Vector2.Zero, 4));
        land.Enabled = false;
        var trail = new SceneObject("Trail").Add(new TrailView { Land = land });
        trail.SetLine([new(4, 0), new(5, 0), new(6, 0)], new(6, 0));
        var triangles = DrawFrame();

        trail.ShrinkAndClear();
        land.Object.Destroy();

        Assert.Equal(triangles, DrawFrame());

        int DrawFrame()
        {
            var list = new DrawList();
            Renderer.CollectTriangles(camera, list);
            return list.Indices.Length;
        }
    }

    [Theory]
    [InlineData(90)]
    [InlineData(40)]
    [InlineData(20)]
    public void The_end_of_a_trail_is_below_the_land_at_any_angle_between_the_trail_and_the_edge(
        float degrees
    )
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -10) }.Add(new Camera());
        var land = new SceneObject("Land").Add(new LandView());
        land.SetOutline([new(-8, -8), new(0, -8), new(0, 8), new(-8, 8)]);
        land.Enabled = false;
        var direction = Maths.Direction(90 - degrees);
        new SceneObject("Trail")
            .Add(new TrailView { BelongsToLocalPlayer = true, Land = land })
            .SetLine([default, direction, 2 * direction], 2 * direction);
        var list = new DrawList();

        Renderer.CollectTriangles(camera, list);

        foreach (var vertex in list.Vertices)
            Assert.False(
                vertex.Position.X > 0.1f && Vector2.Dot(vertex.Position.XY(), direction) < -0.1f
            );
    }
}
