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

    [Fact]
    public void Mouths_of_rivers_cut_no_other_land_off_in_any_country()
    {
        const float mouthWidth = 9;
        foreach (
            var country in WorldAssets.Countries.Where(country =>
                country.Ground.Landscape.HasRivers
            )
        )
        {
            using var rivers = new RiverCourses(country.Points);
            var bounds = Bounds.Of(country.Points);
            for (var x = bounds.Min.X; x < bounds.Max.X; x += 2)
            for (var y = bounds.Min.Y; y < bounds.Max.Y; y += 2)
            {
                var place = new Vector2(x, y);
                Assert.True(
                    MeshUtils.IsPointInside(place, rivers.Coast)
                        || !MeshUtils.IsPointInside(place, country.Points)
                        || MeshUtils.IsNearOutline(place, country.Points, 1.5f)
                        || rivers.GetDistance(place) < mouthWidth / 2,
                    $"{country.Code} has no land at {place}"
                );
            }
        }
    }
}
