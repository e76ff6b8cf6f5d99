using Tolva2.Journey;

namespace Tolva2.Tests.Journey;

/// <summary>Tests for the order of countries in the journey.</summary>
public sealed class JourneyOrderTests : JourneyTest
{
    [Theory]
    [InlineData("""["US", "mx", "atlantis", "br"]""", "us mx br", 1)]
    [InlineData("""["atlantis"]""", "us ca mx", 1)] // no known country is left, so the default order is used
    [InlineData("us, mx", "us ca mx", 1)]
    public void Invalid_entries_in_the_configured_journey_order_are_logged_and_ignored(
        string orderJson,
        string expectedCodes,
        int errorCount
    )
    {
        Restart(inJourney: true, orderJson);

        Assert.Equal(errorCount, TakeLoggedErrors().Length);
        Assert.Equal(expectedCodes.Split(' '), Journey.Order.Countries.Take(3).Select(c => c.Code));
    }

    [Theory]
    [InlineData("""["us", "ca", "mx", "br", "ar"]""", true, "br")] // begins with the countries that the player has conquered
    [InlineData("""["us", "mx", "ca", "br", "ar"]""", false, "gt")]
    [InlineData("""["us", "ca"]""", false, "gt")]
    public void A_new_journey_order_is_followed_only_if_it_begins_with_the_countries_played_so_far(
        string orderJson,
        bool isFollowed,
        string nextCountryCode
    )
    {
        ConquerCountries(2);
        Assert.Equal("mx", Data.CurrentCountryCode);

        Restart(inJourney: true, orderJson);
        Assert.Equal(isFollowed, Data.IsFollowingOrder);
        ConquerCountries(1);

        Assert.Equal(nextCountryCode, Data.CurrentCountryCode);
    }

    [Fact]
    public void The_journey_continues_at_its_first_country_if_the_saved_country_no_longer_exists()
    {
        Data.CurrentCountryCode = "atlantis";
        Data.Save();

        Restart(inJourney: true);

        Assert.Equal("us", Data.CurrentCountryCode);
    }

    [Fact]
    public void A_damaged_journey_save_is_backed_up_and_a_new_journey_begins()
    {
        TolvaStorage.SetString(JourneyDataModel.JourneyDataKey, """{"_pC":["us",""");

        Restart(inJourney: true);

        ExpectError("damaged");
        Assert.Equal("""{"_pC":["us",""", TolvaStorage.GetString(JourneyDataModel.DamagedKey));
        Assert.Equal("us", Data.CurrentCountryCode);
    }
}
