namespace Tolva2.Tests.Engine;

public sealed class DrawListTests : EngineTest
{
    [Theory]
    [InlineData(0, 1, true)]
    [InlineData(3.5f, 1, true)] // reaches into the view from the right
    [InlineData(5, 1, false)]
    [InlineData(0, 100, true)] // covers the whole view, although all its corners are outside
    public void A_camera_draws_only_triangles_that_reach_into_its_view(
        float x,
        float size,
        bool isDrawn
    )
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -10) }.Add(new Camera());
        new SceneObject("Triangle").Add(new Triangle(new(x, 0), size));
        var list = new DrawList();

        Renderer.CollectTriangles(camera, list);

        Assert.Equal(isDrawn ? 3 : 0, list.Indices.Length);
    }

    /// <summary>Triangle in a visual that is always in view.</summary>
    sealed class Triangle(Vector2 centre, float size) : Visual
    {
        public override Bounds Bounds => Bounds.Around(Vector2.Zero, 1000);

        protected internal override void Draw(DrawList list) =>
            list.AddPolygon(
                [
                    centre + new Vector2(-size, -size),
                    centre + new Vector2(size, -size),
                    centre + new Vector2(0, size),
                ],
                [0, 1, 2],
                Colour.White
            );
    }
}
