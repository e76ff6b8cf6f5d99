using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Tests.Presentation;

public sealed class LandStyleTests : GameTest
{
    [Fact]
    public void Each_ground_has_exactly_one_land_style()
    {
        var grounds = LandStyle.All.SelectMany(style => style.Grounds);

        Assert.Equal(Climates.AllGrounds.Select(ground => ground.Id).Order(), grounds.Order());
    }

    [Fact]
    public void Each_country_that_is_named_in_a_land_style_exists_and_has_no_second_style()
    {
        var codes = LandStyle
            .All.SelectMany(style =>
                style.Countries.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            )
            .ToList();

        Assert.Empty(codes.Except(WorldAssets.Countries.Select(country => country.Code)));
        Assert.Equal(codes.Distinct(), codes);
    }

    [Fact]
    public void No_roof_has_a_colour_like_the_land_of_any_skin()
    {
        var skins = new SkinController();
        StartServices(skins);
        var roofs = LandStyle.All.Select(style => style.Buildings.House).Distinct();

        Assert.All(roofs, roof =>
            Assert.All(skins.AllSkinsIncludingNonPurchasable, skin =>
                Assert.False(roof.GetCoverColoursOn(skin.Colour).First.IsSimilarTo(skin.Colour))
            )
        );
    }
}
