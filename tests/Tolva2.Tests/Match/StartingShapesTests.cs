using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Match;

public class StartingShapesTests : GameTest
{
    [Theory]
    [InlineData("M 0 0 L 100 0 100 100 Z", "0,0 100,0 100,100 0,0")]
    [InlineData("m10,10l5 0-5-5", "10,10 15,10 10,5")]
    [InlineData("M 1 1 H 5 v 2 h -1 V 0", "1,1 5,1 5,3 4,3 4,0")]
    [InlineData("M 0 0 c 0 4 4 4 4 0", "0,0 2,3 4,0")]
    [InlineData("M 1 1 L 5", "1,1")] // the path ends before the second coordinate
    [InlineData("5 5", "")]
    public void An_SVG_path_is_parsed_into_points_up_to_the_first_error(
        string path,
        string expected
    )
    {
        var points = SvgPath.ParseToPoints(path, curveSegmentCount: 2);

        Assert.Equal(
            expected,
            string.Join(' ', points.Select(point => $"{point.X:0.#},{point.Y:0.#}"))
        );
    }

    [Fact]
    public void New_players_start_on_splatter_shaped_land_until_they_win_enough_land_in_one_life()
    {
        FeatureManager.Configuration.StartingShapes.Initialize(
            new() { IsEnabled = true, Goal = 200 }
        );
        var shapes = new StartingShapesController();
        shapes.OnServiceInitialize();

        shapes.RegisterPaint(150);
        shapes.ResetPaint();
        shapes.RegisterPaint(199);
        Assert.NotEqual(shapes.GetStartCircle(default, 3), GetStartingLand(shapes));

        shapes.RegisterPaint(1);
        Assert.Equal(shapes.GetStartCircle(default, 3), GetStartingLand(shapes));
    }

    [Fact]
    public void Every_shape_of_starting_land_has_a_similar_area_and_does_not_cross_itself()
    {
        foreach (var id in (string[])["splatter", "star", "heart", "clover", "no such shape"])
        {
            var shape = StartingShapesData.GetPointsById(id);
            var land = TolvaClipper.Union(shape, shape);
            Assert.InRange(MathUtils.GetPolygonSurface(land), 25, 60);
            Assert.False(Geometry.OutlineChecks.CrossesItself(land), id);
        }
    }

    static Vector2[] GetStartingLand(StartingShapesController shapes) =>
        shapes.GetPlayerStartingZone(default, radius: 3, startZoneMultiplier: 1);
}
