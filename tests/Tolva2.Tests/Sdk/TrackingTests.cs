using Tolva2.Sdk;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Sdk;

public class TrackingTests : GameTest
{
    readonly List<AnalyticsEvent> _events = [];

    public TrackingTests() => ZandorHalvex.EventTracked += _events.Add;

    [Theory]
    [InlineData(1, "start_match_1 4, revive_started_1 5, revive_completed_1 6, end_match_1 7")]
    [InlineData(3, "start_match_3 16, revive_started_3 17, revive_completed_3 18, end_match_3 20")]
    [InlineData(4, "start_match_4 24, end_match_4 23")]
    [InlineData(11, "")]
    public void The_analytics_report_each_start_and_revive_and_end_of_the_first_matches_only_once(
        int match,
        string expected
    )
    {
        AnalyticsHelper.SetGameCount(match);
        for (var i = 0; i < 2; i++)
        {
            TrackingHelper.TrackStartMatchFunnel();
            TrackingHelper.TrackStartReviveFunnel();
            TrackingHelper.TrackReviveCompletedFunnel();
            TrackingHelper.TrackGameFinishedFunnel();
        }

        var steps = _events.Select(e => (IReadOnlyDictionary<string, object>)e.Context!);
        Assert.Equal(
            expected,
            string.Join(", ", steps.Select(step => $"{step["step_name"]} {step["step_position"]}"))
        );
    }

    [Fact]
    public void Extra_analytics_values_of_a_button_click_cannot_replace_the_name_of_the_button()
    {
        var more = new Dictionary<string, object> { ["name"] = "mine", ["tab"] = 2 };
        TrackingHelper.TrackClick("Season_Join", parameters: more);
        TrackingHelper.TrackClick("Season_Join", isRv: true, more);

        var click = Assert.Single(_events);
        Assert.Equal("""{"name":"season_join","tab":2}""", Json.Serialize(click.Context));
        Assert.Null(click.Properties);
    }

    [Fact]
    public void A_coin_price_that_depends_on_the_map_income_appears_in_analytics_as_ordinary_coins()
    {
        TrackingHelper.TrackTransaction(Currency.CO_Multiplier, -50, 100, Placement.debug);

        var transaction = (ItemTransactionParameters)Assert.Single(_events).Properties!;
        Assert.Equal(
            ("CO", "soft_currency", 50),
            (transaction.Item, transaction.ItemType, transaction.Units)
        );
        Assert.Equal("Out", transaction.Transaction);
    }

    public override void Dispose()
    {
        ZandorHalvex.EventTracked -= _events.Add;
        base.Dispose();
    }
}
