using Tolva2.Profiles;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Tests.World;

/// <summary>Tests for the attacks of opponents, and for the shields that stop them.</summary>
public sealed class OpponentTests : GameTest
{
    WorldSimulationController _world = null!;
    WorldController _controller = null!;
    WorldCountryController _countries = null!;
    WorldGoldenShieldController _goldenShield = null!;

    public OpponentTests() => Start();

    static WorldV3Config Config => FeatureManager.Configuration.WorldV3.Config;

    static WorldDataModel Data => WorldDataModel.Instance;

    [Theory]
    [InlineData(false, 4)] // one press for each of 3 shields, and one for the country
    [InlineData(true, 1)]
    public void Choosing_a_country_of_an_opponent_takes_an_extra_press_for_each_of_its_shields(
        bool isAutomated,
        int presses
    )
    {
        var opponent = _world.AllOpponents.First();
        Own(_world.LocalPlayer, "us");
        Own(opponent, "ca");
        Data.CurrentCountryProgressInt = 100;
        var visit = new WorldOpenModel { OpenType = WorldWorldOpenTypes.Choose };
        _controller.Open(visit);
        Assert.Contains(Country("ca"), visit.ChoosableCountries);

        var pressed = 0;
        for (; Data.CurrentCountryCode == "us"; pressed++)
        {
            Assert.Equal(opponent, _world.GetCountryOwner(Country("ca")));
            _controller.OnFillCountryClicked(Country("ca"), isAutomated);
        }
        // After a country is chosen, pressing another one must not change the choice.
        _controller.OnFillCountryClicked(visit.ChoosableCountries[^1], isAutomated: true);

        Assert.Equal(presses, pressed);
        Assert.Null(_world.GetCountryOwner(Country("ca")));
        Assert.Equal(
            ("us", "ca", 0),
            (Data.LastFillingCountryCode, Data.CurrentCountryCode, Data.CurrentCountryProgressInt)
        );
    }

    [Fact]
    public void An_opponent_who_reaches_15_countries_loses_5_of_them_and_a_new_opponent_gets_one()
    {
        var opponent = _world.AllOpponents.First();
        var africa = WorldAssets.Continents.First(continent => continent.Id == "africa");
        foreach (var country in africa.Countries.Take(14).Except(opponent.Countries))
            _world.SetCountryOwner(country, opponent);
        while (opponent.Countries.Count > 15)
            _world.SetCountryOwner(opponent.Countries[0], null);
        Config.OpponentAttackCountPerPool = 0;
        Assert.Equal(15, opponent.Countries.Count);

        _world.Step(canInteractWithPlayer: true);

        Assert.Equal(10, opponent.Countries.Count);
        var pool = _world.StateModel.AttackPools.Find(pool => pool.Players.Contains(opponent))!;
        Assert.Equal([10, 1], pool.Players.Select(player => player.Countries.Count));
        Assert.True(opponent.IsInLead);
    }

    [Fact]
    public void Opponents_take_only_one_country_at_a_time_from_the_player_and_never_the_last_one()
    {
        Config.OpponentAttackCountPerPool = 40;
        foreach (var code in (string[])["us", "ca", "mx", "gt", "cu"])
            Own(_world.LocalPlayer, code);
        Data.CurrentCountryCode = "is";
        List<int> owned = [5];

        for (var i = 0; i < 12; i++)
        {
            _world.AddUserShields(-5);
            _world.Step(canInteractWithPlayer: true);
            owned.Add(_world.LocalPlayer.Countries.Count);
        }

        Assert.Equal([5, 4, 3, 2, 1], owned.Distinct());
    }

    [Fact]
    public void A_shield_returns_every_three_hours_counted_from_the_first_lost_shield()
    {
        var ten = new DateTime(2026, 5, 4, 10, 0, 0, DateTimeKind.Utc);
        Clock.SetUtc(ten);
        _world.AddUserShields(-1);
        Clock.SetUtc(ten.AddHours(2));
        _world.AddUserShields(-5);

        Assert.Equal((0, 0), (_world.LocalPlayer.Shields, GetShieldsAt(ten.AddHours(2.99))));
        Assert.Equal(1, GetShieldsAt(ten.AddHours(3)));
        Assert.Equal(TimeSpan.FromHours(3), _world.RemainingShieldReplenishTime);
        Assert.Equal(3, GetShieldsAt(ten.AddHours(10)));
    }

    [Fact]
    public void The_golden_shield_ends_after_three_days_even_if_the_game_was_restarted()
    {
        var bought = new DateTime(2026, 5, 4, 10, 0, 0, DateTimeKind.Utc);
        Clock.SetUtc(bought);
        _goldenShield.SetActivated(isActivated: true, silently: true);
        Clock.SetUtc(bought.AddDays(3).AddSeconds(-1));
        RunFrames();
        Assert.True(_goldenShield.IsGoldenShieldActive && _world.IsGoldenShieldActive);

        RestartProgram();
        Start();
        var news = new List<bool>();
        _goldenShield.OnGoldenShieldBecomeActive += news.Add;
        Assert.True(_goldenShield.IsGoldenShieldActive);
        Clock.SetUtc(bought.AddDays(3));
        RunFrames(2);

        Assert.Equal([false], news);
        Assert.False(_goldenShield.IsGoldenShieldActive || _world.IsGoldenShieldActive);
    }

    [Fact]
    public void An_active_golden_shield_stays_active_if_players_now_need_more_matches_to_buy_one()
    {
        _goldenShield.SetActivated(isActivated: true, silently: true);

        RestartProgram();
        FeatureManager.Configuration.GoldenShield.Config.FirstTimeAppearance = 30;
        Start();
        var remainingTime = UserInterface
            .AddCanvas("Attack log")
            .Add(new WorldGoldenShieldActivationView(new UiKit()));
        remainingTime.RefreshView();

        Assert.True(_goldenShield.IsGoldenShieldActive && _world.IsGoldenShieldActive);
        Assert.True(remainingTime.Object.IsActive);
    }

    [Fact]
    public void Opponents_return_to_the_world_map_gradually_after_the_player_has_conquered_all_of_it()
    {
        Config.OpponentStartCount = 10;
        Config.StepSimulationPerGamesCount = 1;
        Own(_world.LocalPlayer, "us");
        _controller.SetInWorldCompletionMode();
        List<int> missing = [Data.CurrentMaxOpponentCountDeduction];

        for (var i = 0; i < 3; i++)
        {
            _controller.TrySimulateWorldStep();
            missing.Add(Data.CurrentMaxOpponentCountDeduction);
        }

        Assert.Equal([7, 4, 1, 0], missing);
    }

    [Theory]
    [InlineData(4, 3, false)]
    [InlineData(6, 3, true)]
    [InlineData(7, 3, false)]
    [InlineData(4, 0, false)]
    [InlineData(5, 0, true)]
    public void After_a_configured_number_of_matches_a_paint_bucket_is_offered_at_regular_intervals(
        int played,
        int interval,
        bool isOffered
    )
    {
        Config.LevelEndPaintBucketFirstTimeAppearance = 5;
        Config.LevelEndPaintbucketShowInterval = interval;
        TolvaStorage.SetInt("ZandorHalvex_GameCount", played);

        Assert.Equal(isOffered, WorldController.IsPaintbucketEnabled());
    }

    void Start()
    {
        (_world, _controller, _countries) = (new(), new(), new());
        _goldenShield = new SceneObject("Golden Shield").Add(new WorldGoldenShieldController());
        StartServices(
            new WorldAssetReferenceController(),
            new ProfileController(),
            _countries,
            _goldenShield,
            _world,
            new WorldContinentController(),
            _controller
        );
    }

    WorldV3CountryModel Country(string code) => _countries.GetCountryByCode(code)!;

    void Own(WorldV3PlayerModel player, string code) =>
        _world.SetCountryOwner(Country(code), player);

    int GetShieldsAt(DateTime time)
    {
        Clock.SetUtc(time);
        _world.TryReplenishShields();
        return _world.LocalPlayer.Shields;
    }
}
