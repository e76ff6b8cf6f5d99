using Tolva2.Presentation;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Presentation;

public sealed class TrailViewTests : EngineTest
{
    /// <summary>A trail ends in the frame in which the player crosses it, while its deadly point is still set.</summary>
    [Fact]
    public void A_trail_without_points_is_not_drawn_even_if_its_deadly_point_is_set()
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -10) }.Add(new Camera());
        new SceneObject("Trail").Add(
            new TrailView { BelongsToLocalPlayer = true, DeadlyPoint = Vector2.Zero }
        );
        var list = new DrawList();

        Renderer.CollectTriangles(camera, list);

        Assert.Equal(0, list.Indices.Length);
    }
}
