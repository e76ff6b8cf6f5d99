using Tolva2.Economy;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.World;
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
            Assert.All(opponents, colour =>
                Assert.InRange(MapStyle.GetHueDistance(colour, MapStyle.Own), 45, 180)
            );
            // New players are blue, so they would mistake a blue opponent's land for their own.
            Assert.DoesNotContain(opponents, colour => colour.IsNearlySameAs(Palette.PlayerBlue));
            Assert.Equal(opponents.Count, opponents.Distinct().Count());
        }
    }

    [Fact]
    public void Opponents_share_a_colour_on_the_map_only_if_there_are_many_and_neighbours_differ_in_hue()
    {
        StartServices(new EconomyController(), new SkinController());
        var opponents = MakeTenOpponents();

        var colours = MapStyle.AssignOpponentColours(opponents);

        Assert.Equal(8, colours.Values.Distinct().Count());
        var (france, spain) = (colours[opponents[0]], colours[opponents[^1]]);
        Assert.InRange(MapStyle.GetHueDistance(france, spain), 20, 180);
    }

    [Fact]
    public void No_opponent_has_green_land_which_would_look_free()
    {
        StartServices(new EconomyController(), new SkinController());

        var colours = MapStyle.AssignOpponentColours(MakeTenOpponents());

        Assert.DoesNotContain(colours.Values, colour => colour.IsGreen());
    }

    [Fact]
    public void The_six_main_colours_are_all_used_on_the_map_before_any_other()
    {
        StartServices(new EconomyController(), new SkinController());
        string[] countries = ["fr", "br", "us", "za", "au", "jp"];

        // Each of these ids prefers the last main colour.
        var colours = MapStyle.AssignOpponentColours(
            countries.Select((code, i) => MakeOpponent(5 + i * 6, code))
        );

        Assert.Equal(
            Enumerable.Range(0, 6).Select(MapStyle.GetOpponentColour).ToHashSet(),
            colours.Values.ToHashSet()
        );
    }

    static WorldV3PlayerModel[] MakeTenOpponents()
    {
        string[] countries = ["fr", "br", "us", "za", "au", "jp", "in", "eg", "cn", "es"];
        return [.. countries.Select((code, i) => MakeOpponent(i * 6, code))];
    }

    static WorldV3PlayerModel MakeOpponent(int id, string countryCode) =>
        new()
        {
            Id = id,
            Countries = { WorldAssets.Countries.First(country => country.Code == countryCode) },
        };
}
