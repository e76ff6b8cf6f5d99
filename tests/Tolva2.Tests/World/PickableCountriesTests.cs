using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.World;

/// <summary>Tests for which countries the player can choose as the next one.</summary>
public sealed class PickableCountriesTests : GameTest
{
    readonly WorldV3PlayerModel _player = new();

    public PickableCountriesTests() => StartServices();

    [Fact]
    public void The_player_can_choose_among_the_ten_nearest_neighbour_countries()
    {
        var centre = Country("centre");
        SetNeighbours(centre, [.. Enumerable.Range(0, 12).Select(i => (Country($"{i}"), 12f - i))]);

        Assert.Equal(
            ["11", "10", "9", "8", "7", "6", "5", "4", "3", "2"],
            Codes(FindChoosableCountries(centre))
        );
    }

    [Fact]
    public void Countries_behind_a_neighbour_can_be_chosen_if_there_are_too_few_direct_neighbours()
    {
        var (start, near, far, behind) = (
            Country("start"),
            Country("near"),
            Country("far"),
            Country("behind")
        );
        SetNeighbours(start, (near, 2), (far, 5));
        SetNeighbours(near, (behind, 3), (start, 2));
        _player.Countries.Add(start);

        Assert.Equal(["near", "behind", "far"], Codes(FindChoosableCountries(start)));
    }

    [Fact]
    public void Countries_that_the_player_already_owns_are_never_offered_as_the_next_country()
    {
        var (start, filling, free) = (Country("start"), Country("filling"), Country("free"));
        SetNeighbours(start, (filling, 1), (free, 2));
        _player.Countries.Add(start);
        StartServices(
            ServiceControllerIds.SceneWorld,
            new WorldCountryController { AllActiveCountries = [start, filling, free] }
        );
        WorldDataModel.Instance.CurrentCountryCode = "filling";

        Assert.Equal(["filling", "free"], Codes(_player.GetPickableCountries(false, false)));
        Assert.Equal(["free"], Codes(_player.GetPickableCountries(true, false)));
    }

    [Fact]
    public void A_player_without_countries_has_no_neighbour_countries_to_choose_from() =>
        Assert.Empty(_player.GetPickableCountries(false, false));

    List<WorldV3CountryModel> FindChoosableCountries(WorldV3CountryModel from) =>
        _player.GetPickableCountries([from], false, false);

    static WorldV3CountryModel Country(string code) => new() { Code = code, Name = code };

    static void SetNeighbours(
        WorldV3CountryModel country,
        params (WorldV3CountryModel Country, float Distance)[] neighbours
    ) =>
        country.NearestCountries = [
            .. neighbours.Select(near => new WorldNearestCountryModel(near.Country, near.Distance)),
        ];

    static IEnumerable<string> Codes(IEnumerable<WorldV3CountryModel> countries) =>
        countries.Select(country => country.Code);
}
