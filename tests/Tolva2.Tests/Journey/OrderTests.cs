using Tolva2.Journey;

namespace Tolva2.Tests.Journey;

/// <summary>Which country comes next.</summary>
public sealed class OrderTests : CampaignTest
{
    [Theory]
    [InlineData("""["US", "mx", "atlantis", "br"]""", "us mx br", 1)]
    [InlineData("""["atlantis"]""", "us ca mx", 1)] // nothing of it is known, so the usual one holds
    [InlineData("us, mx", "us ca mx", 1)]
    public void Any_order_leads_somewhere(string order, string first, int errors)
    {
        Restart(inJourney: true, order);

        Assert.Equal(errors, TakeLoggedErrors().Length);
        Assert.Equal(first.Split(' '), Journey.Order.Countries.Take(3).Select(c => c.Code));
    }

    [Theory]
    [InlineData("""["us", "ca", "mx", "br", "ar"]""", true, "br")] // goes on as the player began
    [InlineData("""["us", "mx", "ca", "br", "ar"]""", false, "gt")]
    [InlineData("""["us", "ca"]""", false, "gt")]
    public void A_new_order_leads_those_whose_way_it_continues(
        string order,
        bool isFollowed,
        string next
    )
    {
        Conquer(2);
        Assert.Equal("mx", Data.CurrentCountryCode);

        Restart(inJourney: true, order);
        Assert.Equal(isFollowed, Data.IsFollowingOrder);
        Conquer(1);

        Assert.Equal(next, Data.CurrentCountryCode);
    }

    [Fact]
    public void A_country_that_is_gone_is_replaced_by_the_first_one()
    {
        Data.CurrentCountryCode = "atlantis";
        Data.Save();

        Restart(inJourney: true);

        Assert.Equal("us", Data.CurrentCountryCode);
    }

    [Fact]
    public void A_damaged_campaign_is_put_aside_and_a_new_one_begins()
    {
        TolvaStorage.SetString(JourneyDataModel.JourneyDataKey, """{"_pC":["us",""");

        Restart(inJourney: true);

        ExpectError("damaged");
        Assert.Equal("""{"_pC":["us",""", TolvaStorage.GetString(JourneyDataModel.DamagedKey));
        Assert.Equal("us", Data.CurrentCountryCode);
    }
}
