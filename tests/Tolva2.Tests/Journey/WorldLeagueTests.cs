using Tolva2.Journey;

namespace Tolva2.Tests.Journey;

/// <summary>Tests for the opponents who attack the player after the last country of the journey.</summary>
public sealed class WorldLeagueTests : JourneyTest
{
    const int InitialOpponentCountryCount = 44;

    public WorldLeagueTests() => ConquerCountries(Journey.CountryCount);

    [Fact]
    public void Conquering_the_last_country_of_the_journey_gives_44_countries_to_nine_new_opponents()
    {
        Assert.Equal(
            [15, 10, 6, 4, 3, 2, 2, 1, 1],
            Data.EnemyProfiles.AsEnumerable().Reverse().Select(enemy => enemy.Countries.Count)
        );
        Assert.Equal(Data.EnemyCountries[0], Data.CurrentCountryCode);
        Assert.Equal(
            Journey.CountriesModel.AllCountries.Select(country => country.Code).Order(),
            Data.PlayerCountries.Concat(Data.EnemyCountries).Order()
        );
    }

    [Fact]
    public void Journey_opponents_attack_only_after_the_player_has_seen_their_introduction()
    {
        Clock.SetUtc(Clock.UtcNow.AddDays(5));
        Assert.False(Journey.Enemies.TryAttack());
        Journey.League.SetWorldLeagueIntroCompleted();
        Assert.False(Journey.Enemies.TryAttack());

        Clock.SetUtc(Clock.UtcNow.AddDays(2));
        Assert.True(Journey.Enemies.TryAttack());

        var lost = Data.EnemyCountries.Count - InitialOpponentCountryCount;
        Assert.InRange(lost, 2, 3);
        Assert.Equal(Data.EnemyCountries[^lost..], Data.PendingCaptures.Select(c => c.Country));
    }

    [Theory]
    [InlineData(6, 150, 1, 90)] // the next attack would take 92 minutes
    [InlineData(5, 30, 1, 0)] // opponents with fewer than 6 countries attack at once
    [InlineData(140, 99999, 0, 0)] // opponents with this many countries stop attacking
    public void Journey_opponents_wait_longer_between_attacks_the_more_countries_they_own(
        int ownedCount,
        int minutesSinceAttack,
        int takenCount,
        int minutesLeft
    )
    {
        Journey.League.SetWorldLeagueIntroCompleted();
        SetOpponentCountryCount(ownedCount);
        Data.LastEnemyAction = Clock.UtcNow.AddMinutes(-minutesSinceAttack);

        Journey.Enemies.TryAttack();

        Assert.Equal(ownedCount + takenCount, Data.EnemyCountries.Count);
        Assert.Equal(minutesLeft, (Clock.UtcNow - Data.LastEnemyAction).TotalMinutes, 0.1);
    }

    [Fact]
    public void Journey_opponents_who_own_6_countries_take_a_seventh_while_the_player_retakes_one_of_them()
    {
        Journey.League.SetWorldLeagueIntroCompleted();
        SetOpponentCountryCount(6);
        Data.CurrentCountryCode = Data.EnemyCountries[0];

        Journey.IncrementProgress(50);

        Assert.Equal(7, Data.EnemyCountries.Count);
    }

    [Fact]
    public void Only_the_latest_100_countries_lost_during_an_absence_are_reported_to_the_player()
    {
        Config.EnemyCountryPoints = [6, 60, 148];
        Config.AttackIntervalMinutesPoints = [1, 1, 1];
        Journey.League.SetWorldLeagueIntroCompleted();

        Clock.SetUtc(Clock.UtcNow.AddYears(1));
        Journey.Enemies.TryAttack();

        Assert.Empty(Data.PlayerCountries);
        Assert.Equal(JourneyDataModel.MaxPendingCaptures, Data.PendingCaptures.Count);
        Assert.Equal(Data.EnemyCountries[^1], Data.PendingCaptures[^1].Country);
    }

    /// <summary>Moves countries between the player and the opponents until the opponents own the given number.</summary>
    static void SetOpponentCountryCount(int count)
    {
        while (Data.EnemyCountries.Count > count)
            Journey.Order.AddCountryToOwnedCountries(Data.EnemyCountries[0]);
        while (Data.EnemyCountries.Count < count)
        {
            var code = Data.PlayerCountries[0];
            Data.PlayerCountries.RemoveAt(0);
            Data.EnemyCountries.Add(code);
            Data.EnemyProfiles[0].Countries.Add(code);
        }
    }
}
