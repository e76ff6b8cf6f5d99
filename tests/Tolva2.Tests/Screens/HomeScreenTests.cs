using Tolva2.ArenaItems;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Geometry;
using Tolva2.JourneyUi;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;
using Tolva2.WorldUi;
using Tolva2.XPRoad;

namespace Tolva2.Tests.Screens;

public sealed class HomeScreenTests : FullGameTest
{
    [Fact]
    public void Play_starts_one_match_however_often_it_is_pressed()
    {
        var matches = 0;
        Match.OnGameStart += () => matches++;

        Tap("Play");
        ServiceController.Get<HomeController>().Play();
        RunFrames(120);

        Assert.Equal(1, matches);
        Assert.IsType<GameScreenView>(Ui!.CurrentScreen);
        Assert.False(UserInterface.Find("Nav Bar") is { Object.IsActive: true });
    }

    [Fact]
    public void The_XP_road_opens_when_a_player_comes_home_with_their_first_experience_points()
    {
        Ui!.OpenScreenSync<ChestroomScreenView>();
        RunFrames(Second);
        CurrenciesController.SetCurrency(Currency.XP, 10);

        ServiceController.Get<HomeController>().Open();
        RunFrames(Second);

        Assert.IsType<XPRoadScreenView>(Ui.CurrentScreen);
    }

    [Fact]
    public void The_golden_line_of_the_XP_road_ends_at_the_badge_of_a_step_that_was_just_reached()
    {
        const int xpForStep1 = 720;
        CurrenciesController.SetCurrency(Currency.XP, xpForStep1);
        ServiceController.Get<XPRoadController>().CompleteStepsWithoutReward();

        Ui!.OpenScreenSync<XPRoadScreenView>();
        RunFrames(5 * Second);

        var road = Ui.CurrentScreen!.Object.GetInChildren<XPRoadProgressView>()!;
        var goldenLine = road.Object.GetAll<Image>().Last(image => image.Name == "Line");
        Assert.Equal(road.GetRewardStepView(1).CanvasCentre.Y, goldenLine.CanvasArea.Y, 1f);
    }

    [Fact]
    public void A_click_skips_the_animations_of_the_first_visit_to_the_XP_road()
    {
        CurrenciesController.SetCurrency(Currency.XP, 10);
        Ui!.OpenScreenSync<XPRoadScreenView>();
        RunFrames(Second / 2);

        Tap("Anywhere");
        RunFrames(Second / 2);
        Tap("Home");
        RunFrames(Second);

        Assert.IsType<HomeScreenView>(Ui.CurrentScreen);
    }

    [Fact]
    public void Every_feature_that_can_open_a_popup_on_the_home_screen_is_registered_as_a_service()
    {
        var interrupters = typeof(HomeScreenView)
            .Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(IHomeScreenInterrupter)) && !type.IsAbstract);

        var services = ServiceController
            .GetAll<IHomeScreenInterrupter>()
            .Select(it => it.GetType());

        // This one is a service only if the journey is enabled.
        Assert.Equal([typeof(JourneyFlowController)], interrupters.Except(services));
    }

    [Fact]
    public void The_leaderboard_shows_the_player_in_their_land_colour_as_soon_as_a_match_begins()
    {
        // Waits until all bots have spawned, because each new character also updates the leaderboard.
        RunFrames(5 * Second);
        Tap("Play");
        RunUntil(() => Ui!.CurrentScreen is GameScreenView);
        RunFrames(2);

        var row = Scenes
            .FindComponents<GameplayLeaderboardRowView>()
            .Find(row => row.Object.GetAll<Label>().Exists(label => label.Text == "You"))!;
        Assert.Contains(row.Object.GetAll<Image>(), image =>
            image.Name == "Background" && image.Tint == Match.MainPlayer!.LandColour
        );
    }

    [Fact]
    public void Bots_spawn_behind_the_home_screen_but_stand_still_until_the_match_starts()
    {
        FeatureManager.Configuration.Gameplay.Config.PauseBotsAfterGame = true;
        Match.OnGameModeLoaded();
        RunFrames(5 * Second);
        var bots = ServiceController.Get<ZoneManager>().Players.ToArray();
        var before = Array.ConvertAll(bots, bot => (bot.Position, bot.ZonePercent));
        Assert.True(bots.Length > 3);

        RunFrames(20 * Second);
        Assert.Equal(before, Array.ConvertAll(bots, bot => (bot.Position, bot.ZonePercent)));

        Tap("Play");
        RunFrames(3 * Second);
        Assert.NotEqual(before[0].Position, bots[0].Position);
    }

    [Fact]
    public void The_home_screen_shows_the_latest_progress_in_the_country_when_it_opens_again()
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = 62;

        ServiceController.Get<HomeController>().Open();

        var home = (HomeScreenView)Ui!.CurrentScreen!;
        Assert.Equal(0.62f, home.CountryView.Progress);
        Assert.Equal(0.62f, home.CountryProgressBar.FillFraction);
    }

    [Fact]
    public void The_home_screen_shows_full_progress_after_the_player_has_conquered_the_world()
    {
        WorldDataModel.Instance.IsInWorldCompletedMode = true;

        ServiceController.Get<HomeController>().Open();

        Assert.Equal(1, ((HomeScreenView)Ui!.CurrentScreen!).CountryView.Progress);
    }

    [Fact]
    public void Clicking_the_locked_shop_tab_shows_a_message_instead_of_the_shop()
    {
        Tap("Shop");

        Assert.NotNull(UserInterface.Find("Toast"));
        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);
    }

    [Fact]
    public void The_power_ups_tab_unlocks_after_8_matches_and_says_how_many_are_missing()
    {
        AnalyticsHelper.SetGameCount(5);
        EventBus.FireGameFinishedAllModes(GameMode.Default);
        Tap("PowerUps");
        Assert.Contains("3", UserInterface.Find("Toast")!.Object.GetInChildren<Label>()!.Text);

        AnalyticsHelper.SetGameCount(8);
        EventBus.FireGameFinishedAllModes(GameMode.Default);
        Tap("PowerUps");
        Assert.IsType<PowerupsScreenView>(Ui!.CurrentScreen);
    }

    [Fact]
    public void The_world_map_unlocks_when_the_player_has_conquered_the_first_country()
    {
        Tap("World");
        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);

        var countries = ServiceController.Get<WorldCountryController>();
        countries.TryConquerCountry(countries.GetCountryByCode("us")!, byQuest: false);
        Tap("World");

        Assert.IsType<WorldScreenView>(Ui.CurrentScreen);
    }

    [Theory]
    [InlineData(false, false, -1, HomeModel.RvTypes.StartBigger)]
    [InlineData(true, false, -1, HomeModel.RvTypes.StartPowerup)]
    [InlineData(true, true, -1, HomeModel.RvTypes.StartBigger)] // characters have their own powers instead
    [InlineData(true, true, 5, HomeModel.RvTypes.None)]
    public void The_home_screen_offers_a_starting_power_up_only_if_characters_have_no_powers(
        bool hasPowerUps,
        bool hasCharacterPowers,
        int lastMatchWithMoreLand,
        HomeModel.RvTypes expectedOffer
    )
    {
        AnalyticsHelper.SetGameCount(20);
        var features = FeatureManager.Configuration;
        features.PowerUps.Config.IsEnabled = hasPowerUps;
        features.PowerUps.Config.ForceHideStartBiggerAfter = lastMatchWithMoreLand;
        features.CharacterPowers.Config.IsEnabled = hasCharacterPowers;

        Assert.Equal(expectedOffer, HomeController.GetRvType());
    }

    [Theory]
    [InlineData("StartSize")]
    [InlineData("StartWithFever")]
    public void Cancelling_the_wait_for_extra_starting_land_or_fever_grants_neither_and_starts_no_match(
        string buttonName
    )
    {
        AnalyticsHelper.SetGameCount(buttonName == "StartSize" ? 0 : 8);
        Ui!.OpenScreenSync<PowerupsScreenView>();
        ServiceController.Get<HomeController>().Open();
        RunFrames(Second);

        Tap(buttonName);
        RunFrames(Second);
        PressEscape();
        RunFrames(Second / 2);
        Assert.False(Match.IsInGame);
        Assert.Equal((false, null), (Match.TookStartRV, Match.StartingPowerup));

        Tap(buttonName);
        RunFrames(6 * Second);

        Assert.True(Match.IsInGame);
        Assert.Equal(
            buttonName == "StartWithFever" ? PowerUps.Get(PowerUpType.Fever) : null,
            ServiceController.Get<BonusManager>().GetCurrentPowerup(Match.MainPlayer)?.Data
        );
        // The advantage was used up when this match started, so the next match will start without it.
        Assert.Equal((false, null), (Match.TookStartRV, Match.StartingPowerup));
    }

    [Fact]
    public void Extra_starting_land_costs_only_one_ticket_even_if_the_first_tap_could_not_start_the_match()
    {
        CurrenciesController.SetCurrency(Currency.SK, 3);
        RunFrames(5 * Second);
        var bot = ServiceController.Get<ZoneManager>().Players[0];
        bot.PlayerZone!.GenerateZoneMesh(
            VectorExtends.GetCirclePoints(default, 500),
            checkOverflow: false
        );

        Tap("StartSize");
        Assert.Null(Match.MainPlayer);
        Tap("StartSize");
        RunFrames(Second);

        Assert.NotNull(Match.MainPlayer);
        Assert.Equal(2, CurrenciesController.GetCurrency(Currency.SK));
    }

    [Fact]
    public void The_ticket_that_pays_for_extra_starting_land_does_not_float_over_the_match()
    {
        CurrenciesController.SetCurrency(Currency.SK, 1);

        Tap("StartSize");
        RunFrames(Second / 4);

        Assert.True(Match.IsInGame);
        Assert.Empty(ServiceController.Get<ToastController>().Object.GetAll<Image>());
    }
}
