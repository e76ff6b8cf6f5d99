using Tolva2.Presentation;
using Tolva2.Scenery;

namespace Tolva2.Tests.Presentation;

public class LandPlanTests
{
    [Fact]
    public void No_house_or_tree_covers_a_castle_or_church_in_any_country()
    {
        foreach (var style in LandStyle.All)
        {
            var plan = new LandPlan(style).Make(new(new(-150, -150), new(150, 150)));
            var large = plan.Where(item =>
                item.Picture == style.Buildings.Castle
                || item is { Picture: var picture, Scale: > 2 } && picture == style.Buildings.Church
            );

            Assert.NotEmpty(large);
            Assert.All(large, building =>
                Assert.DoesNotContain(plan, item =>
                    item.Picture is { IsFlat: false }
                    && item.Place.Y < building.Place.Y
                    && item.Place.Y + 1.2f * item.Scale > building.Place.Y + 0.4f * building.Scale
                    && MathF.Abs(item.Place.X - building.Place.X) < 0.5f * building.Scale
                )
            );
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_church_stands_in_a_town_of_at_least_15_houses_in_any_country(bool hasRivers)
    {
        using var rivers = hasRivers ? new RiverCourses(Polygons.Box(300, 300, 1)) : null;
        foreach (var style in LandStyle.All)
        {
            var plan = new LandPlan(style).Make(new(new(-150, -150), new(150, 150)), rivers);
            var churches = plan.Where(item =>
                item.Picture == style.Buildings.Church && item.Place.Length() < 130
            );

            Assert.NotEmpty(churches);
            Assert.All(churches, church =>
                Assert.InRange(
                    plan.Count(item =>
                        (
                            item.Picture == style.Buildings.House
                            || item.Picture == style.Buildings.Cottage
                        )
                        && Vector2.Distance(item.Place, church.Place) < 9
                    ),
                    15,
                    99
                )
            );
        }
    }

    [Fact]
    public void No_circle_14_units_wide_is_empty_on_the_players_land_in_any_country()
    {
        foreach (var style in LandStyle.All)
        {
            var plan = new LandPlan(style).Make(new(new(-60, -60), new(60, 60)));
            for (var x = -50; x <= 50; x += 2)
            for (var y = -50; y <= 50; y += 2)
                Assert.Contains(plan, item =>
                    Vector2.Distance(item.Place, new(x, y)) < 7 + 0.6f * item.Scale
                );
        }
    }
}
