using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.World;

namespace Tolva2.Tests.Presentation;

public class RiverTests
{
    [Fact]
    public void Bridges_stand_fully_on_land_in_every_country()
    {
        const float bridgeLength = 7.8f;
        var total = 0;
        foreach (var country in WorldAssets.Countries)
        {
            using var rivers = new RiverCourses(country.Points);
            var bridges = Rivers
                .GetBridges(Bounds.Of(country.Points))
                .Select(bridge => bridge.Middle)
                .Where(rivers.CanHaveBridge)
                .ToArray();

            Assert.All(bridges, middle =>
            {
                Assert.True(MeshUtils.IsPointInside(middle, country.Points));
                Assert.False(MeshUtils.IsNearOutline(middle, country.Points, bridgeLength / 2));
                Assert.InRange(rivers.GetDistance(middle), 0, 0.1f);
            });
            total += bridges.Length;
        }
        Assert.InRange(total, 100, int.MaxValue);
    }
}
