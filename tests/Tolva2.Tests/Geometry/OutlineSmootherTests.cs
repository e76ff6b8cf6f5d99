using Tolva2.Geometry;

namespace Tolva2.Tests.Geometry;

public class OutlineSmootherTests
{
    [Theory]
    [InlineData("a thorn", "M 0 0 H 9.8 L 10 -1.3 L 10.2 0 H 20 V 20 H 0")]
    [InlineData("a notch", "M 0 0 H 9.7 L 9.9 1.2 L 10.4 0 H 20 V 20 H 0")]
    [InlineData("a thorn at the first point", "M 10 -1.3 L 10.2 0 H 20 V 20 H 0 V 0 H 9.8")]
    public void Land_is_drawn_without_small_thorns_and_notches(string caseName, string land)
    {
        var drawn = OutlineSmoother.Smooth(TestShapes.Land(land));

        var border = drawn.Where(point => point is { X: > 5 and < 15, Y: < 5 }).ToArray();
        Assert.NotEmpty(border);
        Assert.All(border, point => Assert.True(Math.Abs(point.Y) < 0.1f, $"{caseName}: {point}"));
    }

    [Fact]
    public void Neighbouring_lands_are_drawn_without_a_gap_or_overlap()
    {
        const string Border = "L 10.5 4 9.6 5 11 5.2 11 9 10.2 8 10.4 12 9 12.3 10 20";

        var left = OutlineSmoother.Smooth(TestShapes.Land($"M 10 0 {Border} L 0 20 0 0"));
        var right = OutlineSmoother.Smooth(TestShapes.Land($"M 10 0 {Border} L 20 20 20 0"));

        // At both ends of the border, the corners of the lands are round.
        var shared = left.Where(point => point is { X: > 5, Y: > 2 and < 18 }).ToArray();
        Assert.NotEmpty(shared);
        Assert.All(shared, point => Assert.InRange(GetDistance(point, right), 0, 0.05f));
    }

    [Fact]
    public void A_trail_that_became_land_is_drawn_in_its_full_width()
    {
        var drawn = OutlineSmoother.Smooth(TestShapes.Land("M 0 0 H 20 V 1 H 0"));

        Assert.InRange(MathUtils.GetPolygonSurface(drawn), 19, 20);
        Assert.All(drawn, point =>
            Assert.True(point.X is < 1 or > 19 || point.Y is < 0.01f or > 0.99f)
        );
    }

    static float GetDistance(Vector2 point, Vector2[] outline) =>
        outline
            .Zip([.. outline.Skip(1), outline[0]])
            .Min(edge =>
            {
                var along = edge.Second - edge.First;
                var at = Vector2.Dot(point - edge.First, along) / along.LengthSquared();
                return Vector2.Distance(point, edge.First + along * Math.Clamp(at, 0, 1));
            });
}
