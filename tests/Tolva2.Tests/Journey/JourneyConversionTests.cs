using Tolva2.Boot;
using Tolva2.Journey;
using Tolva2.World;

namespace Tolva2.Tests.Journey;

/// <summary>
/// Tests for switching between the journey and the world map. A new configuration can do this at any start of the game.
/// </summary>
public sealed class JourneyConversionTests : JourneyTest
{
    [Fact]
    public void Switching_between_journey_and_world_map_keeps_the_countries_and_current_progress()
    {
        ConquerCountries(5);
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
    [InlineData(JourneyDataModel.FullProgress, "mx")] // the country is full, but the next one was not chosen yet
    [InlineData(40, "ca")]
    public void Switching_from_world_map_to_journey_continues_at_the_country_that_the_player_had_reached(
        int progress,
        string current
    )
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
        ConquerCountries(1);
        Assert.Equal(isConquered ? "bz" : "mx", Data.CurrentCountryCode);
        Assert.Equal(isConquered ? 3 : 2, Data.PlayerCountries.Count);
    }

    [Fact]
    public void Journey_opponents_take_no_countries_while_the_player_plays_on_the_world_map()
    {
        ConquerCountries(Journey.CountryCount);
        Journey.League.SetWorldLeagueIntroCompleted();
        Data.LastEnemyAction -= TimeSpan.FromDays(9);
        Data.Save();
        var lost = Data.EnemyCountries.ToArray();

        Restart(inJourney: false);
        ConquerWorldMap();
        Restart(inJourney: true);
        Journey.Enemies.TryAttack();

        Assert.Equal(lost, Data.EnemyCountries);
        Assert.Equal(Journey.CountryCount - lost.Length, Data.PlayerCountries.Count);
    }

    [Fact]
    public void Switching_to_the_journey_after_conquering_the_whole_world_brings_opponents_at_once()
    {
        Restart(inJourney: false);
        ConquerWorldMap();

        Restart(inJourney: true);

        Assert.True(Data.IsInWorldLeague);
        Assert.Equal(Data.EnemyCountries[0], Data.CurrentCountryCode);
    }

    [Fact]
    public void If_switching_from_journey_to_world_map_fails_the_saved_data_of_both_stays_unchanged()
    {
        ConquerCountries(3);
        Data.PlayerCountries.Add("atlantis");
        Data.Save();
        Restart(inJourney: true);
        var (map, campaign) = (
            GetStoredText(WorldV3StateModel.Key),
            GetStoredText(JourneyDataModel.JourneyDataKey)
        );

        Restart(inJourney: false);

        ExpectError("could not be transferred from the journey");
        Assert.Equal(map, GetStoredText(WorldV3StateModel.Key));
        Assert.Equal(campaign, GetStoredText(JourneyDataModel.JourneyDataKey));
        Assert.Empty(World.LocalPlayer.Countries);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // back in the journey, which was never converted to the world map
    public void After_a_failed_switch_from_journey_to_world_map_no_country_of_either_is_lost_later(
        bool inJourney
    )
    {
        ConquerCountries(3);
        var won = Data.PlayerCountries.ToArray();
        Data.PlayerCountries.Add("atlantis");
        Data.Save();
        Restart(inJourney: false);
        ExpectError("could not be transferred from the journey");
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
    public void A_failed_switch_from_world_map_to_journey_loses_nothing_and_is_retried_at_the_next_start()
    {
        ConquerCountries(2);
        Restart(inJourney: false);
        ConquerWorldMap();
        var campaign = GetStoredText(JourneyDataModel.JourneyDataKey);
        RestartProgram();
        Config.IsEnabled = true;
        JourneyController.ReadIsEnabledFromConfiguration();

        // Without the service that names opponents, the conversion fails halfway.
        StartServices(AdditionalServiceRegistryModel.MakeWorldServices());

        Assert.NotEmpty(TakeLoggedErrors());
        Assert.Equal(campaign, GetStoredText(JourneyDataModel.JourneyDataKey));
        Assert.Equal(Journey.CountryCount, World.LocalPlayer.Countries.Count);
        Restart(inJourney: true);
        Assert.True(Data.IsInWorldLeague);
    }

    static string GetStoredText(string key) => TolvaStorage.GetString(key);
}
