using Tolva2.Profiles;
using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.World;

/// <summary>Tests for a configured order of countries, which may contain mistakes.</summary>
public sealed class FixedCountryOrderTests : GameTest
{
    [Theory]
    [InlineData("""["us", "mx", "ca"]""", "us mx ca", 0)]
    [InlineData("""["US", null, 7, ["ca"], "atlantis", "us", "mx"]""", "us mx", 5)]
    [InlineData("""{ "us": 1 }""", "us ca mx", 1)] // not a list, so the default order is used
    [InlineData("us, mx", "us ca mx", 1)]
    public void Invalid_entries_in_the_configured_country_order_are_logged_and_ignored(
        string orderJson,
        string expectedCodes,
        int errorCount
    )
    {
        FeatureManager.Configuration.WorldFixedOrder.Config.OrderJson = orderJson;
        FeatureManager.Configuration.WorldFixedOrder.Config.IsEnabled = true;
        var order = new WorldFixedOrderController();
        StartServices(
            new WorldAssetReferenceController(),
            new ProfileController(),
            new WorldCountryController(),
            order,
            new WorldSimulationController()
        );

        Assert.Equal(errorCount, TakeLoggedErrors().Length);
        Assert.Equal(expectedCodes.Split(' '), order.GetAllCountries().Take(3).Select(c => c.Code));
        Assert.True(order.IsEnabledAndAppliedAndNotExhausted);
    }

    [Fact]
    public void A_new_country_order_ends_a_quest_that_was_created_before_it()
    {
        var config = FeatureManager.Configuration.WorldFixedOrder.Config;
        config.IsEnabled = false;
        var (order, quests, world) = (
            new WorldFixedOrderController(),
            new WorldQuestController(),
            new WorldSimulationController()
        );
        WorldDataModel.Instance.CurrentCountryCode = "ca";
        StartServices(
            new WorldAssetReferenceController(),
            new ProfileController(),
            new WorldCountryController(),
            new WorldMapQuestTaskManager(),
            quests,
            world,
            order,
            new WorldContinentController()
        );
        world.LocalPlayer.Countries.AddRange(WorldAssets.Countries.Where(c => c.Code == "us"));
        quests.TrySetQuestAvailable(force: true);
        var quest = quests.LatestQuest!;
        Assert.False(quest.IsOver);
        config.IsEnabled = true;

        order.OnServiceInitialize();

        Assert.True(quest.IsOver);
    }

    [Fact]
    public void With_a_fixed_country_order_each_conquered_country_counts_towards_the_next_continent()
    {
        FeatureManager.Configuration.WorldFixedOrder.Config.OrderJson =
            """["us", "mx", "br", "dz"]""";
        FeatureManager.Configuration.WorldFixedOrder.Config.IsEnabled = true;
        var (countries, continents) = (
            new WorldCountryController(),
            new WorldContinentController()
        );
        StartServices(
            new WorldAssetReferenceController(),
            new ProfileController(),
            countries,
            new WorldFixedOrderController(),
            new WorldSimulationController(),
            continents
        );
        Assert.Equal(("south_america", 0, 2), Progress());

        countries.TryConquerCountry(countries.GetCountryByCode("us")!, byQuest: false);
        WorldDataModel.Instance.CurrentCountryCode = "mx";
        Assert.Equal(("south_america", 1, 2), Progress());

        continents.TryUnlockContinentAndSave(continents.GetNextUnlockableContinent());
        Assert.Equal(("africa", 1, 3), Progress());

        (string?, int, int) Progress()
        {
            var (next, count, target) = continents.GetNextContinentProgress();
            return (next?.Id, count, target);
        }
    }
}
