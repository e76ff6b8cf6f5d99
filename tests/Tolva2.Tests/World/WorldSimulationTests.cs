using System.Diagnostics;
using Tolva2.Profiles;
using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.World;

/// <summary>Tests for the shipped world with its opponents over many matches.</summary>
public sealed class WorldSimulationTests : GameTest
{
    const int MatchCount = 300;
    const int MaxSaveLength = 200_000;

    WorldSimulationController _world = null!;
    WorldController _controller = null!;
    WorldCountryController _countries = null!;

    public WorldSimulationTests() => Start();

    [Fact]
    public void A_new_world_has_six_opponents_with_one_country_each_outside_North_America()
    {
        Assert.Empty(_world.LocalPlayer.Countries);
        Assert.Equal(6, _world.AllOpponents.Count());
        Assert.All(_world.AllOpponents, opponent =>
        {
            Assert.NotEmpty(opponent.PlayerName!);
            Assert.NotNull(opponent.ProfilePicture);
            Assert.NotEqual("north_america", Assert.Single(opponent.Countries).Continent?.Id);
        });
    }

    [Fact, Trait(Program.Length, Program.Long)]
    public void After_300_matches_the_saved_world_is_still_valid_and_loads_within_20_milliseconds()
    {
        var (sawAttack, sawLoss) = (false, false);
        for (var match = 0; match < MatchCount; match++)
        {
            Clock.SetUtc(Clock.UtcNow.AddHours(5));
            if (match % 3 == 0)
                ConquerNextCountry();
            _controller.TrySimulateWorldStep();
            AssertNoCountryHasTwoOwners();
            sawAttack |= _world.LocalPlayer.Shields < 3;
            sawLoss |= _world.StateModel.AttackLogPendingEntries.Exists(entry =>
                entry.Type == WorldAttackLogEntryTypes.Takeover
            );
        }

        Assert.True(sawAttack && sawLoss);
        Assert.InRange(_world.AllOpponents.Max(opponent => opponent.Countries.Count), 2, 16);
        Assert.InRange(TolvaStorage.GetString(WorldV3StateModel.Key).Length, 1, MaxSaveLength);
        AssertWorldSurvivesRestart();
    }

    [Theory]
    [InlineData("{\"pIC\": 7, \"aP\": [{")]
    [InlineData("{\"pIC\": 7}")] // valid JSON, but without players
    public void A_damaged_world_save_is_backed_up_and_the_game_starts_with_a_new_world(string world)
    {
        TolvaStorage.SetString(WorldV3StateModel.Key, world);
        WorldDataModel.Instance.IsInWorldCompletedMode = true;

        RestartProgram();
        Start();

        ExpectError("damaged");
        Assert.Equal(world, TolvaStorage.GetString(WorldV3StateModel.DamagedKey));
        Assert.Equal(6, _world.AllOpponents.Count());
        Assert.False(WorldDataModel.Instance.IsInWorldCompletedMode);
    }

    [Fact]
    public void Opponents_without_countries_are_replaced_by_new_opponents()
    {
        foreach (var opponent in _world.AllOpponents.ToArray())
            _world.SetCountryOwner(opponent.Countries[0], _world.LocalPlayer);

        Assert.Equal(6, _world.StateModel.AttackPools.Count(pool => pool.Players.Count > 0));
        Assert.All(_world.AllOpponents, opponent => Assert.True(opponent.Id > 6));
        AssertNoCountryHasTwoOwners();
    }

    [Fact]
    public void An_attack_costs_the_player_shields_and_a_lost_shield_returns_after_three_hours()
    {
        GiveUnownedCountriesToPlayer();
        _world.SetCountryOwner(_countries.GetCountryByCode("fr")!, _world.AllOpponents.First());

        _world.Step(canInteractWithPlayer: true);
        var left = _world.LocalPlayer.Shields;

        Assert.True(left < 3);
        Assert.Contains(_world.StateModel.AttackLogPendingEntries, entry =>
            entry.Type == WorldAttackLogEntryTypes.Attack
        );

        Clock.SetUtc(Clock.UtcNow.AddHours(3));
        _world.TryReplenishShields();
        Assert.Equal(left + 1, _world.LocalPlayer.Shields);
    }

    [Fact]
    public void Attacks_take_no_countries_or_normal_shields_from_a_player_who_has_the_golden_shield()
    {
        GiveUnownedCountriesToPlayer();
        _world.SetCountryOwner(_countries.GetCountryByCode("fr")!, _world.AllOpponents.First());
        _world.SetGoldenShieldActive(true);
        var before = _world.LocalPlayer.Countries.Count;

        for (var i = 0; i < 10; i++)
            _world.Step(canInteractWithPlayer: true);

        Assert.Equal((before, 3), (_world.LocalPlayer.Countries.Count, _world.LocalPlayer.Shields));
    }

    void Start()
    {
        _world = new();
        _controller = new();
        _countries = new();
        StartServices(
            new WorldAssetReferenceController(),
            new ProfileController(),
            _countries,
            new SceneObject("Golden Shield").Add(new WorldGoldenShieldController()),
            _world,
            new WorldContinentController(),
            _controller
        );
    }

    /// <summary>Conquers the current country and chooses the next one.</summary>
    void ConquerNextCountry()
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = 100;
        if (
            _controller.IsUnlocked && !_countries.TryGetPickableCountriesForLocalPlayer(null, out _)
        )
            return;
        var visit = new WorldOpenModel { OpenType = WorldWorldOpenTypes.Choose };
        _controller.Open(visit);
        _controller.OnFillCountryClicked(visit.ChoosableCountries[0], isAutomated: true);
    }

    void GiveUnownedCountriesToPlayer()
    {
        foreach (var country in _countries.AllActiveCountries)
            if (_world.GetCountryOwner(country) is null)
                _world.SetCountryOwner(country, _world.LocalPlayer);
    }

    void AssertNoCountryHasTwoOwners()
    {
        var owned = _world.AllPlayers.SelectMany(player => player.Countries).ToList();
        Assert.Equal(owned.Count, owned.Distinct().Count());
    }

    void AssertWorldSurvivesRestart()
    {
        var before = FormatWorld();
        RestartProgram();
        Start();
        Assert.Equal(before, FormatWorld());

        // Loading must take 20 ms at most. Other programs may slow down single attempts, so one of 50 is enough.
        Assert.Contains(Enumerable.Range(0, 50), _ =>
        {
            var start = Stopwatch.GetTimestamp();
            _world.Reload();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds <= 20;
        });
    }

    string FormatWorld() =>
        string.Join(
            "\n",
            _world.AllPlayers.Select(player =>
                $"{player.Id} {player.PlayerName} {player.Shields} {string.Join(' ', player.Countries.Select(country => country.Code))}"
            )
        );
}
