using Tolva2.Profiles;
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
    public void A_code_names_a_country_or_none(string? code, string? country) =>
        Assert.Equal(country, Countries.GetCountryByCode(code)?.Code);

    [Fact]
    public void Before_the_first_match_there_is_no_last_country() =>
        Assert.Null(Countries.GetLastPlayerFillingCountry());

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("atlantis")]
    public void A_world_without_a_country_gets_one_to_fill(string? stored)
    {
        if (stored is not null)
            Data.CurrentCountryCode = stored;

        Serve(
            Countries,
            new WorldSimulationController(),
            new ProfileController(),
            new WorldAssetReferenceController()
        );

        Assert.Equal("us", Countries.GetPlayerFillingCountry()?.Code);
        Relaunch();
        Assert.Equal("us", Data.CurrentCountryCode);
    }

    [Fact]
    public void A_tester_can_choose_the_country()
    {
        Data.CurrentCountryCode = "fr";
        Data.OverrideFillingCountryTarget = "IT";
        Data.IsOverrideFillingCountryActive = true;
        Assert.Equal("it", Countries.GetPlayerFillingCountry()?.Code);

        Data.IsOverrideFillingCountryActive = false;
        Assert.Equal("fr", Countries.GetPlayerFillingCountry()?.Code);
    }

    [Fact]
    public void Saved_ids_lead_back_to_what_they_named()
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
    public void An_id_that_is_listed_twice_costs_nobody_else_his()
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
