using Tolva2.Geometry;

namespace Tolva2.Tests.Ui;

public class VectorExtendsTests
{
    [Theory]
    [InlineData(1, 0, 15)]
    [InlineData(3, 0, 26)]
    [InlineData(3, 8, 8)]
    public void A_circle_polygon_is_clockwise_and_has_more_points_for_a_larger_radius(
        float radius,
        int quality,
        int expectedPointCount
    )
    {
        var centre = new Vector2(4, -2);
        var points = VectorExtends.GetCirclePoints(centre, radius, quality);

        Assert.Equal(expectedPointCount, points.Length);
        Assert.Equal(centre.X + radius, points[0].X, 1e-4);
        Assert.True(points[1].Y < centre.Y);
        Assert.All(points, p => Assert.Equal(radius, Vector2.Distance(p, centre), 1e-4));
    }

    [Fact]
    public void A_cone_polygon_with_one_inner_point_consists_of_an_arc_and_its_tip()
    {
        var points = VectorExtends.GetConePoints(
            position: new(0, 2),
            direction: new(0, 9),
            angleDegrees: 90,
            innerOffset: 2,
            outerRadius: 8,
            innerQuality: 1,
            outerQuality: 4
        );

        Assert.Equal(6, points.Length);
        Assert.Equal(Vector2.Zero, points[^1]);
        Assert.All(points[..^1], p => Assert.Equal(10, p.Length(), 1e-4));
        Assert.Equal(
            [45, 67.5f, 90, 112.5f, 135],
            points[..^1].Select(p => MathF.Round(p.AngleInDegrees(), 2))
        );
    }
}
