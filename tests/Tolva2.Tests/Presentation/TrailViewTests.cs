using Tolva2.Presentation;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Presentation;

public sealed class TrailViewTests : EngineTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Drawing_a_trail_allocates_no_memory(bool belongsToLocalPlayer)
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -10) }.Add(new Camera());
        new SceneObject("Trail")
            .Add(new TrailView { BelongsToLocalPlayer = belongsToLocalPlayer })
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
}
