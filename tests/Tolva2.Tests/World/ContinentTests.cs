using Tolva2.Profiles;
using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.World;

public class ContinentTests : GameTest
{
    readonly WorldSimulationController _simulation = new();

    [Theory]
    [InlineData(30, 22)] // 22.5, and halves go to the even number
    [InlineData(34, 26)] // 25.5, and halves go to the even number
    public void Conquering_75_percent_of_the_unlocked_countries_unlocks_the_next_continent(
        int unlockedCount,
        int requiredCount
    )
    {
        var continents = Start(Continent("home", unlockedCount), Continent("away", 5, x: 100));

        Own(continents, requiredCount - 1);
        Assert.Null(continents.TryUnlockNextContinent(isCountryCompleted: true));
        Own(continents, requiredCount);
        Assert.Null(continents.TryUnlockNextContinent(isCountryCompleted: false));
        var unlock = continents.TryUnlockNextContinent(isCountryCompleted: true);

        Assert.Equal(
            ("away", requiredCount, requiredCount),
            (unlock?.Continent.Id, unlock?.CurrentCount, unlock?.TargetCount)
        );
        Assert.True(continents.IsAllContinentsUnlocked());
        Assert.Equal(unlockedCount + 5, continents.GetTargetCountryCount());
    }

    [Fact]
    public void The_locked_continent_nearest_to_the_last_unlocked_one_unlocks_next()
    {
        var continents = Start(
            Continent("home", 1),
            Continent("far", 1, x: 300),
            Continent("left", 1, x: -100),
            Continent("right", 1, x: 100)
        );

        Assert.Equal("left", continents.GetNextUnlockableContinent()?.Id);
        Assert.Equal(
            ["far", "left", "right"],
            continents.GetAllLockedCountries().Select(country => country.Continent!.Id)
        );
    }

    [Fact]
    public void In_a_new_world_only_the_continent_of_the_current_country_is_unlocked()
    {
        WorldDataModel.Instance.CurrentCountryCode = "away0";
        var continents = Start(Continent("home", 4), Continent("away", 4, x: 100));

        Assert.Equal(
            ["away"],
            continents.GetUnlockedContinents().Select(continent => continent.Id)
        );
    }

    [Fact]
    public void Continents_unlock_one_after_another_from_North_America_to_Oceania()
    {
        StartServices(
            new WorldCountryController(),
            _simulation,
            new ProfileController(),
            new WorldAssetReferenceController()
        );
        var continents = new WorldContinentController();
        continents.OnServiceInitialize();
        List<string> order = [];
        for (
            var next = continents.GetUnlockedContinents()[0];
            next is not null;
            next = continents.GetNextUnlockableContinent()
        )
        {
            continents.TryUnlockContinentAndSave(next);
            order.Add(next.Id);
        }

        Assert.Equal(
            ["north_america", "south_america", "africa", "europe", "asia", "oceania"],
            order
        );
    }

    /// <summary>Starts the game with a world of the given continents. The player begins on the first one.</summary>
    WorldContinentController Start(params WorldV3ContinentModel[] continents)
    {
        var countries = new WorldCountryController
        {
            AllActiveCountries = [.. continents.SelectMany(continent => continent.Countries)],
        };
        var controller = new WorldContinentController { Continents = continents };
        if (WorldDataModel.Instance.CurrentCountryCode is null)
            WorldDataModel.Instance.CurrentCountryCode = "home0";
        StartServices(
            countries,
            _simulation,
            controller,
            new ProfileController(),
            new WorldAssetReferenceController()
        );
        return controller;
    }

    void Own(WorldContinentController continents, int count)
    {
        _simulation.LocalPlayer.Countries.Clear();
        _simulation.LocalPlayer.Countries.AddRange(
            continents.GetAllUnlockedCountries().Take(count)
        );
    }

    static WorldV3ContinentModel Continent(string id, int countryCount, float x = 0) =>
        new()
        {
            Id = id,
            TitleTranslationKey = "TheWorld",
            DecorationsVariant = GameplayDecorationsVariantId.Standard,
            Countries =
            [
                .. Enumerable
                    .Range(0, countryCount)
                    .Select(i => new WorldV3CountryModel
                    {
                        Code = $"{id}{i}",
                        Name = $"{id}{i}",
                        Position = new(x, i),
                    }),
            ],
        };
}
