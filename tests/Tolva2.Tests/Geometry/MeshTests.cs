using Tolva2.Geometry;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Geometry;

public class MeshTests : EngineTest
{
    [Theory]
    [InlineData("M 0 0 H 4 V 4 H 0")]
    [InlineData("M 0 0 V 4 H 4 V 0")]
    [InlineData("M 0 0 H 2 4 V 2 4 H 0 V 2")] // with extra points on its sides
    [InlineData("M 0 0 H 4 V 5 H 3 V 1 H 1 V 5 H 0 V 4 2")] // with a bay
    public void A_triangulated_outline_has_clockwise_triangles_that_cover_exactly_its_area(
        string path
    )
    {
        var outline = TestShapes.Points(path);

        var triangles = Triangulator.Triangulate(outline);

        Assert.Equal(
            MathUtils.GetPolygonSurface(outline),
            MeshUtils.GetMeshArea(outline, triangles)
        );
        foreach (var triangle in triangles.Chunk(3))
            Assert.True(MathUtils.GetSignedArea([.. triangle.Select(i => outline[i])]) < 0);
    }

    [Theory]
    [InlineData(2, -0.9f, 0.9f)]
    [InlineData(2, 1.2f, 1.2f)]
    [InlineData(7, 8, 5)]
    public void The_distance_to_an_outline_is_measured_to_the_nearest_part_of_a_side(
        float x,
        float y,
        float distance
    )
    {
        var square = TestShapes.Points("M 0 0 H 4 V 4 H 0");

        Assert.Equal(distance, MeshUtils.GetDistanceToOutline(new(x, y), square), 0.001f);
    }

    [Fact]
    public void A_collider_made_from_a_mesh_with_a_hole_does_not_contain_points_in_the_hole()
    {
        var solid = ExtrudeSprite.CreateMesh(TestShapes.Points("M 0 0 H 3 V 3 H 0"), 0, 2);
        Assert.Equal(2 * 9 + 4 * 3 * 2, MeshUtils.GetMeshArea(solid), 0.001f);

        var frame = new Mesh();
        frame.Set(
            [.. TestShapes.Points("M 0 0 H 9 V 9 H 0 M 3 3 H 6 V 6 H 3").Select(p => p.WithZ(0))],
            [0, 1, 5, 0, 5, 4, 1, 2, 6, 1, 6, 5, 2, 3, 7, 2, 7, 6, 3, 0, 4, 3, 4, 7]
        );
        var thing = new SceneObject();
        ColliderCreator.CreateCollider(thing, frame);

        var collider = thing.Get<PolygonCollider>()!;
        Assert.True(collider.Contains(new(1, 5)));
        Assert.False(collider.Contains(new(5, 5)));
    }
}
