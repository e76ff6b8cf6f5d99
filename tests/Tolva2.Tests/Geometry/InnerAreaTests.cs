using Tolva2.Geometry;

namespace Tolva2.Tests.Geometry;

public class InnerAreaTests
{
    [Fact]
    public void The_inner_area_keeps_its_distance_from_the_edge_and_leaves_out_narrow_parts()
    {
        // A square of 30 x 30 with a strip of 20 x 6 on its right.
        Vector2[] land =
        [
            new(0, 0),
            new(30, 0),
            new(30, 12),
            new(50, 12),
            new(50, 18),
            new(30, 18),
            new(30, 30),
            new(0, 30),
        ];

        var inner = Assert.Single(InnerArea.Find(land, distance: 4));

        Assert.All(inner, point =>
        {
            // The edge is farther away where the strip begins.
            Assert.InRange(point.X, 3.8f, 27);
            Assert.InRange(point.Y, 3.8f, 26.2f);
        });
        Assert.InRange(MathUtils.GetPolygonSurface(inner), 440, 22 * 22 + 5);
    }
}
