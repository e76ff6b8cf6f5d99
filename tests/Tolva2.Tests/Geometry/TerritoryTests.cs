using Tolva2.Geometry;
using ClipType = Clipper2Lib.ClipType;

namespace Tolva2.Tests.Geometry;

/// <summary>Tests for the area that a trail adds to land, and for what is left after a cut. Areas are in square units.</summary>
public class TerritoryTests
{
    const string Square = "M 0 0 H 10 V 10 H 0";
    const string SquareBackwards = "M 0 0 V 10 H 10 V 0";
    const string Bay = "M 0 0 H 12 V 10 H 8 V 4 H 4 V 10 H 0";
    const string Strip = "M 0 0 H 20 V 1 H 0";
    const string Cross = "M 4 -1 h 2 v 5 h 5 v 2 h -5 v 5 h -2 v -5 h -5 v -2 h 5";

    [Theory]
    [InlineData("upwards", Square, "M 10 2 h 5 v 6 h -5", 30, 130)]
    [InlineData("downwards", Square, "M 10 8 h 5 v -6 h -5", 30, 130)]
    [InlineData("on land that runs backwards", SquareBackwards, "M 10 2 h 5 v 6 h -5", 30, 130)]
    [InlineData("over the first point", Square, "M 2 0 v -5 h -7 v 7 h 5", 45, 145)]
    [InlineData("out and in at one point", Square, "M 10.4 4.8 l 4 -3 v 6 l -4 -2.6", 13.1, 113.1)]
    [InlineData("around the land", Square, "M 10 5 h 5 v 10 h -20 v -20 h 20 v 9 h -5", 295, 395)]
    [InlineData(
        "around it to the same point",
        Square,
        "M 10.3 5.1 h 5 v 10 h -20 v -20 h 20 v 9.8 h -5",
        298.8,
        398.8
    )]
    [InlineData("across a bay", Bay, "M 4 10 v 1 h 4 v -1", 28, 124)]
    [InlineData("onto a strip, beyond its middle", Strip, "M 9 1.1 v 1 h 2 v -1.7", 2.2, 22.2)]
    [InlineData("over its own trail", Square, "M 10 2 h 5 v 4 h -3 v -2 h 6 v 5 h -8", 56, 150)]
    [InlineData("a figure of eight", Square, "M 10 4 l 10 4 h 10 v -6 h -10 l -10 4", 80, 185)]
    [InlineData("no farther than a step", Square, "M 10.4 5", 0.2, 100.2)]
    public void A_trail_that_returns_to_its_land_wins_the_area_that_it_encloses(
        string caseName,
        string land,
        string trail,
        float loopArea,
        float newArea
    )
    {
        var before = TestShapes.Land(land);

        var loop = Territory.MakeLoop(before, TestShapes.Points(trail));
        var after = Territory.AddLoop(before, loop);

        Assert.Equal(
            (caseName, loopArea, newArea),
            (
                caseName,
                RoundArea(MathUtils.GetPolygonSurface(loop)),
                RoundArea(MathUtils.GetPolygonSurface(after))
            )
        );
    }

    [Fact]
    public void A_trail_of_one_step_along_the_border_wins_only_a_tiny_piece_of_land()
    {
        const float Radius = 10;
        var land = Circles.MakeOutline(Vector2.Zero, Radius);
        for (var angle = 0; angle < 360; angle++)
            foreach (var turn in (ReadOnlySpan<int>)[-6, 6])
            {
                Vector2[] step =
                [
                    Maths.Direction(angle) * (Radius + 0.05f),
                    Maths.Direction(angle + turn) * (Radius - 0.05f),
                ];

                var loop = Territory.MakeLoop(land, step);

                Assert.InRange(MathUtils.GetPolygonSurface(loop), 0, 0.2f);
            }
    }

    [Theory]
    [InlineData("half of it", "M 5 -1 H 11 V 11 H 5", 0, 5, 50)]
    [InlineData("half of it, backwards", "M 5 -1 V 11 H 11 V -1", 0, 5, 50)]
    [InlineData("a strip, with the owner on one side", "M 3 -1 h 1 v 12 h -1", 0, 5, 30)]
    [InlineData("a strip, with the owner on the other", "M 3 -1 h 1 v 12 h -1", 9, 5, 60)]
    [InlineData("a cross that leaves islands", Cross, 10, 10, 16)]
    [InlineData("a hole, and a slit to it", "M 4 4 h 2 v 2 h -2", 4, 4, 95.8)]
    [InlineData("all", "M -1 -1 H 11 V 11 H -1", 5, 5, 0)]
    [InlineData("nothing, as it only touches", "M 10 0 H 20 V 10 H 10", 10, 5, 100)]
    public void Land_that_is_cut_apart_keeps_only_the_piece_nearest_to_its_owner(
        string caseName,
        string cutter,
        float ownerX,
        float ownerY,
        float remainingArea
    )
    {
        var left = Territory.Subtract(
            TestShapes.Land(Square),
            TestShapes.Points(cutter),
            new(ownerX, ownerY)
        );

        Assert.Equal(
            (caseName, remainingArea),
            (caseName, RoundArea(MathUtils.GetPolygonSurface(left)))
        );
    }

    [Fact]
    public void A_painted_circle_does_not_cover_the_shielded_areas_inside_it()
    {
        var places = Array.ConvertAll([-5f, 0, 5], x => Circles.MakeOutline(new(x, 0), 2));

        var painted = TolvaClipper.Clip(
            [Circles.MakeOutline(Vector2.Zero, 10)],
            places,
            ClipType.Difference
        );

        Assert.Equal(MathF.PI * (100 - 3 * 4), MathUtils.GetPolygonSurface(painted), 1f);
        Assert.All(places, place => Assert.False(TolvaClipper.IsOverlapping(painted, place)));
    }

    [Fact]
    public void Cutting_away_nearly_all_of_a_piece_of_land_leaves_only_tiny_pieces()
    {
        var land = TestShapes.Points(
            "M 3.1296 -3.1296 L 2.9898 -2.5873 L 2.8499 -2.045 L 3 -2 L 2.6474 -1.2596 L 2.4 -0.1 L 0 -4"
        );
        var taken = TestShapes.Points("M 2.32259 0 L 0 -4 L 3.12957 -3.12957");

        var left = TolvaClipper.ClipAll(land, taken, ClipType.Difference);

        Assert.InRange(left.Sum(piece => MathUtils.GetPolygonSurface(piece)), 0.001f, 0.2f);
    }

    [Fact]
    public void The_overlap_of_two_lands_is_as_large_as_the_pieces_that_both_cover()
    {
        var random = new Random(1);
        for (var i = 0; i < 300; i++)
        {
            var (land, other) = (MakeJaggedLand(random), MakeJaggedLand(random));

            TolvaClipper.TryGetOverlapSurfaceArea(land, other, out var area);

            var pieces = TolvaClipper.ClipAll(land, other, ClipType.Intersection);
            Assert.Equal(pieces.Sum(piece => MathUtils.GetPolygonSurface(piece)), area, 0.02f);
        }
    }

    /// <summary>Returns land with long, narrow capes and bays, so that its border often leaves the bounds of other lands.</summary>
    static Vector2[] MakeJaggedLand(Random random)
    {
        const int Points = 24;
        var centre = new Vector2(random.Next(30), random.Next(30));
        return
        [
            .. Enumerable
                .Range(0, Points)
                .Select(i => centre + Maths.Direction(360f * i / Points) * random.Next(2, 25)),
        ];
    }

    static float RoundArea(float area) => MathF.Round(area, 1);
}
