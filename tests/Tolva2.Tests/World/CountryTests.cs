using Tolva2.Profiles;
using Tolva2.Scenery;
using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.World;

public class CountryTests : GameTest
{
    static WorldDataModel Data => WorldDataModel.Instance;

    static readonly WorldCountryController Countries = new();

    [Theory]
    [InlineData("FR", "fr")]
    [InlineData("fr", "fr")]
    [InlineData("Fr", "fr")]
    [InlineData("xx", null)]
    [InlineData("", null)]
    [InlineData(null, null)]
    public void A_country_is_found_by_its_code_in_upper_or_lower_case_but_not_by_an_unknown_code(
        string? code,
        string? country
    ) => Assert.Equal(country, Countries.GetCountryByCode(code)?.Code);

    [Fact]
    public void Every_kind_of_ground_is_used_and_most_neighbouring_countries_have_different_ones()
    {
        var neighbours = (
            from country in WorldAssets.Countries
            from neighbour in country.NearestCountries.Take(4)
            select country.Ground == neighbour.CountryModel.Ground
        ).ToArray();

        Assert.Superset(
            Grounds.All.ToHashSet(),
            WorldAssets.Countries.Select(country => country.Ground).ToHashSet()
        );
        Assert.InRange(neighbours.Count(isSame => isSame), 0, neighbours.Length / 4);
    }

    [Fact]
    public void The_previous_country_is_null_before_the_first_match() =>
        Assert.Null(Countries.GetLastPlayerFillingCountry());

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("atlantis")]
    public void The_player_starts_in_the_United_States_if_the_saved_country_is_missing_or_unknown(
        string? stored
    )
    {
        if (stored is not null)
            Data.CurrentCountryCode = stored;

        StartServices(
            Countries,
            new WorldSimulationController(),
            new ProfileController(),
            new WorldAssetReferenceController()
        );

        Assert.Equal("us", Countries.GetPlayerFillingCountry()?.Code);
        RestartProgram();
        Assert.Equal("us", Data.CurrentCountryCode);
    }

    [Fact]
    public void A_tester_can_override_the_current_country_and_switch_the_override_off()
    {
        Data.CurrentCountryCode = "fr";
        Data.OverrideFillingCountryTarget = "IT";
        Data.IsOverrideFillingCountryActive = true;
        Assert.Equal("it", Countries.GetPlayerFillingCountry()?.Code);

        Data.IsOverrideFillingCountryActive = false;
        Assert.Equal("fr", Countries.GetPlayerFillingCountry()?.Code);
    }

    [Fact]
    public void Countries_and_continents_are_found_again_by_the_ids_under_which_they_are_saved()
    {
        var references = new WorldAssetReferenceController();

        Assert.Equal("country_it", references.GetIdFromAsset(Countries.GetCountryByCode("it")));
        Assert.Equal("picture_40", references.GetIdFromAsset(ProfilePictures.All[39]));
        Assert.Equal(
            "europe",
            references.GetAssetFromId<WorldV3ContinentModel>("continent_europe")?.Id
        );
        Assert.All(WorldAssets.Countries, country =>
            Assert.Same(
                country,
                references.GetAssetFromId<WorldV3CountryModel>($"country_{country.Code}")
            )
        );
        Assert.Null(references.GetAssetFromId<WorldV3ContinentModel>("country_it"));
        Assert.Null(references.GetAssetFromId<WorldV3CountryModel>(""));
        Assert.Equal(
            "",
            references.GetIdFromAsset(new WorldV3CountryModel { Code = "it", Name = "Italy" })
        );
    }

    [Fact]
    public void If_two_assets_have_the_same_id_an_error_is_logged_and_the_first_one_keeps_the_id()
    {
        var (first, second, third) = (new object(), new object(), new object());
        var rooms = new IdAssetReferenceModel("room");
        rooms.AddRange([first, second]);
        var more = new IdAssetReferenceModel("room");
        more.AddRange([third]);
        var doors = new IdAssetReferenceModel("door");
        doors.Add(third);

        var references = new WorldAssetReferenceController
        {
            AssetReferenceModels = [rooms, more, doors],
        };

        Assert.Equal("room_2", references.GetIdFromAsset(second));
        Assert.Equal("door_1", references.GetIdFromAsset(third));
        Assert.Same(first, references.GetAssetFromId<object>("room_1"));
        ExpectError("room_1");
    }
}
