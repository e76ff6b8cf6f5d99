using Tolva2.Presentation;
using Tolva2.Scenery;

namespace Tolva2.Tests.Presentation;

public class LandPlanTests
{
    [Fact]
    public void No_house_on_land_covers_a_road()
    {
        var houses = new LandPlan(LandStyle.GetFor(null))
            .Make(new(new(-150, -150), new(150, 150)))
            .Where(item => item.Picture.DrawLights is not null)
            .ToList();

        Assert.NotEmpty(houses);
        Assert.All(houses, house =>
        {
            foreach (var corner in (Vector2[])[new(-0.5f, 0), new(0.5f, 0), new(0, 1)])
            {
                var roads = Roads.GetDistances(house.Place + corner * house.Scale);
                Assert.True(Math.Min(roads.X, roads.Y) > 0.2f, $"{house}");
            }
        });
    }
}
