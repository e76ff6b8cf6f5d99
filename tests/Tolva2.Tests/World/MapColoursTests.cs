using Tolva2.Economy;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.WorldUi;

namespace Tolva2.Tests.World;

public sealed class MapColoursTests : GameTest
{
    [Fact]
    public void The_player_and_all_opponents_have_different_colours_on_the_map_whatever_skin_is_worn()
    {
        var skins = new SkinController();
        StartServices(new EconomyController(), skins);
        foreach (var skin in skins.AllSkinsIncludingNonPurchasable)
        {
            skins.SetCurrentSkin(skin);
            var opponents = Enumerable.Range(0, 6).Select(MapStyle.GetOpponentColour).ToList();

            Assert.Equal(skin.ZoneColor, MapStyle.Own);
            Assert.DoesNotContain(opponents, colour => colour.IsNearlySameAs(MapStyle.Own));
            // New players are blue, so they would mistake a blue opponent's land for their own.
            Assert.DoesNotContain(opponents, colour => colour.IsNearlySameAs(Palette.PlayerBlue));
            Assert.Equal(opponents.Count, opponents.Distinct().Count());
        }
    }

    [Fact]
    public void Opponents_on_the_map_have_different_colours_even_if_many_have_come_and_gone()
    {
        StartServices(new EconomyController(), new SkinController());

        var colours = MapStyle.AssignOpponentColours([6, 12, 18, 24, 7, 13]);

        Assert.Equal(6, colours.Values.Distinct().Count());
    }
}
