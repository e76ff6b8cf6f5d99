using Tolva2.Journey;
using Tolva2.World;

namespace Tolva2.Tests.Journey;

/// <summary>Players may be taken from the map to the journey and back with any start.</summary>
public sealed class ChangeOverTests : CampaignTest
{
    [Fact]
    public void Countries_go_along_both_ways()
    {
        Conquer(5);
        Journey.IncrementProgress(40);
        var (owned, current) = (Data.PlayerCountries.ToArray(), Data.CurrentCountryCode);

        Restart(inJourney: false);
        Assert.Equal(owned, World.LocalPlayer.Countries.Select(country => country.Code));
        Assert.Equal(
            (current, 40),
            (
                WorldDataModel.Instance.CurrentCountryCode,
                WorldDataModel.Instance.CurrentCountryProgressInt
            )
        );

        Restart(inJourney: true);
        Assert.Equal(owned, Data.PlayerCountries);
        Assert.Equal((current, 40), (Data.CurrentCountryCode, Data.CurrentCountryProgress));
        Assert.True(Data.IsFollowingOrder);
    }

    [Theory]
    [InlineData(JourneyDataModel.FullProgress, "mx")] // the next country was not chosen yet
    [InlineData(40, "ca")]
    public void The_order_goes_on_where_the_map_was_left(int progress, string current)
    {
        Restart(inJourney: false);
        var isConquered = progress == JourneyDataModel.FullProgress;
        foreach (var country in Journey.Order.Countries.Take(isConquered ? 2 : 1))
            World.SetCountryOwner(country, World.LocalPlayer);
        WorldDataModel.Instance.CurrentCountryCode = "ca";
        WorldDataModel.Instance.CurrentCountryProgressInt = progress;
        World.Save();

        Restart(inJourney: true);

        Assert.Equal((current, true), (Data.CurrentCountryCode, Data.IsFollowingOrder));
        Conquer(1);
        Assert.Equal(isConquered ? "bz" : "mx", Data.CurrentCountryCode);
        Assert.Equal(isConquered ? 3 : 2, Data.PlayerCountries.Count);
    }

    [Fact]
    public void Enemies_keep_what_they_hold_and_their_time_stands_still_on_the_map()
    {
        Conquer(Journey.CountryCount);
        Journey.League.SetWorldLeagueIntroCompleted();
        Data.LastEnemyAction -= TimeSpan.FromDays(9);
        Data.Save();
        var lost = Data.EnemyCountries.ToArray();

        Restart(inJourney: false);
        OwnTheMap();
        Restart(inJourney: true);
        Journey.Enemies.TryAttack();

        Assert.Equal(lost, Data.EnemyCountries);
        Assert.Equal(Journey.CountryCount - lost.Length, Data.PlayerCountries.Count);
    }

    [Fact]
    public void Whoever_owns_the_whole_map_meets_the_enemies_at_once()
    {
        Restart(inJourney: false);
        OwnTheMap();

        Restart(inJourney: true);

        Assert.True(Data.IsInWorldLeague);
        Assert.Equal(Data.EnemyCountries[0], Data.CurrentCountryCode);
    }

    [Fact]
    public void A_failure_on_the_way_to_the_map_leaves_both_as_they_were()
    {
        Conquer(3);
        Data.PlayerCountries.Add("atlantis");
        Data.Save();
        Restart(inJourney: true);
        var (map, campaign) = (
            Stored(WorldV3StateModel.Key),
            Stored(JourneyDataModel.JourneyDataKey)
        );

        Restart(inJourney: false);

        ExpectError("cannot be taken to the map");
        Assert.Equal(map, Stored(WorldV3StateModel.Key));
        Assert.Equal(campaign, Stored(JourneyDataModel.JourneyDataKey));
        Assert.Empty(World.LocalPlayer.Countries);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // back, without having been taken to the map
    public void Who_played_on_the_map_after_a_failure_keeps_both(bool inJourney)
    {
        Conquer(3);
        var won = Data.PlayerCountries.ToArray();
        Data.PlayerCountries.Add("atlantis");
        Data.Save();
        Restart(inJourney: false);
        ExpectError("cannot be taken to the map");
        World.SetCountryOwner(Journey.Order.Countries[9], World.LocalPlayer);
        WorldDataModel.Instance.CurrentCountryCode = "fr";
        WorldDataModel.Instance.CurrentCountryProgressInt = 40;
        World.Save();
        Journey.OnMapMatchEnd();
        Data.PlayerCountries.Remove("atlantis");
        Data.Save();

        Restart(inJourney);

        string[] both = [.. won, Journey.Order.Countries[9].Code];
        Assert.Equal(
            both.Order(),
            inJourney
                ? Data.PlayerCountries.Order()
                : World.LocalPlayer.Countries.Select(country => country.Code).Order()
        );
        Assert.Equal(
            ("fr", 40),
            inJourney
                ? (Data.CurrentCountryCode, Data.CurrentCountryProgress)
                : (
                    WorldDataModel.Instance.CurrentCountryCode,
                    WorldDataModel.Instance.CurrentCountryProgressInt
                )
        );
    }

    [Fact]
    public void A_failure_on_the_way_to_the_journey_leaves_both_as_they_were_and_is_tried_again()
    {
        Conquer(2);
        Restart(inJourney: false);
        OwnTheMap();
        var campaign = Stored(JourneyDataModel.JourneyDataKey);
        RestartProgram();
        Config.IsEnabled = true;
        JourneyController.ChooseMapOrJourney();

        // Nobody is there to name the enemies, who come after the countries.
        StartServices(WorldServices.All.ServiceFactories[ServiceControllerIds.SceneMain]());

        Assert.NotEmpty(TakeLoggedErrors());
        Assert.Equal(campaign, Stored(JourneyDataModel.JourneyDataKey));
        Assert.Equal(Journey.CountryCount, World.LocalPlayer.Countries.Count);
        Restart(inJourney: true);
        Assert.True(Data.IsInWorldLeague);
    }

    static string Stored(string key) => TolvaStorage.GetString(key);
}
