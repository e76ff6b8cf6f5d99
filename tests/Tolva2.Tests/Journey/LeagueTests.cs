using Tolva2.Journey;

namespace Tolva2.Tests.Journey;

/// <summary>The world is the player's, and others want it.</summary>
public sealed class LeagueTests : CampaignTest
{
    const int EnemiesAtFirst = 44;

    public LeagueTests() => Conquer(Journey.CountryCount);

    [Fact]
    public void The_last_country_brings_enemies_who_share_some_of_the_world()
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
    public void Nobody_attacks_before_the_player_knows_of_them()
    {
        Clock.SetUtc(Clock.UtcNow.AddDays(5));
        Assert.False(Journey.Enemies.TryAttack());
        Journey.League.SetWorldLeagueIntroCompleted();
        Assert.False(Journey.Enemies.TryAttack());

        Clock.SetUtc(Clock.UtcNow.AddDays(2));
        Assert.True(Journey.Enemies.TryAttack());

        var lost = Data.EnemyCountries.Count - EnemiesAtFirst;
        Assert.InRange(lost, 2, 3);
        Assert.Equal(Data.EnemyCountries[^lost..], Data.PendingCaptures.Select(c => c.Country));
    }

    [Theory]
    [InlineData(6, 150, 1, 90)] // the second one would take 92 minutes
    [InlineData(5, 30, 1, 0)] // a few are always theirs, and these come at once
    [InlineData(140, 99999, 0, 0)] // they have enough
    public void The_more_they_hold_the_longer_they_wait(
        int held,
        int minutes,
        int taken,
        int minutesLeft
    )
    {
        Journey.League.SetWorldLeagueIntroCompleted();
        Hold(held);
        Data.LastEnemyAction = Clock.UtcNow.AddMinutes(-minutes);

        Journey.Enemies.TryAttack();

        Assert.Equal(held + taken, Data.EnemyCountries.Count);
        Assert.Equal(minutesLeft, (Clock.UtcNow - Data.LastEnemyAction).TotalMinutes, 0.1);
    }

    [Fact]
    public void A_country_that_is_half_retaken_counts_half()
    {
        Journey.League.SetWorldLeagueIntroCompleted();
        Hold(6);
        Data.CurrentCountryCode = Data.EnemyCountries[0];

        Journey.IncrementProgress(50);

        Assert.Equal(7, Data.EnemyCountries.Count);
    }

    [Fact]
    public void Whoever_stays_away_for_a_year_is_told_of_the_newest_losses()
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

    /// <summary>Gives the player back all but so many, or the enemies more.</summary>
    static void Hold(int countries)
    {
        while (Data.EnemyCountries.Count > countries)
            Journey.Order.AddCountryToOwnedCountries(Data.EnemyCountries[0]);
        while (Data.EnemyCountries.Count < countries)
        {
            var code = Data.PlayerCountries[0];
            Data.PlayerCountries.RemoveAt(0);
            Data.EnemyCountries.Add(code);
            Data.EnemyProfiles[0].Countries.Add(code);
        }
    }
}
