using Tolva2.Presentation;
using Tolva2.Scenery;

namespace Tolva2.Tests.Presentation;

public class LandPlanTests
{
    [Fact]
    public void No_house_on_land_covers_a_road()
    {
        var plan = new LandPlan(LandStyle.GetFor(null, GroundColours.Light))
            .Make(new(new(-150, -150), new(150, 150)))
            .ToLookup(item => item.Picture);
        var houses = plan.Where(items => items.Key.DrawLights is not null)
            .SelectMany(items => items);

        Assert.NotEmpty(plan[LandAreas.Road]);
        Assert.All(houses, house =>
        {
            foreach (var corner in (Vector2[])[new(-0.5f, 0), new(0.5f, 0), new(0, 1)])
                Assert.DoesNotContain(plan[LandAreas.Road], road =>
                    Vector2.Distance(road.Place, house.Place + corner * house.Scale) < 0.5f
                );
        });
    }
}
