using Tolva2.ArenaItems;
using Tolva2.Economy;
using Tolva2.Geometry;
using Tolva2.JourneyUi;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Tests.Screens;

public sealed class HomeTests : MenuTest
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
    public void Whoever_greets_the_player_is_there()
    {
        var greeters = typeof(HomeScreenView)
            .Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(IHomeScreenChecker)) && !type.IsAbstract);

        var there = ServiceController.GetAll<IHomeScreenChecker>().Select(it => it.GetType());

        // That of the journey comes with it.
        Assert.Equal([typeof(JourneyFlowController)], greeters.Except(there));
    }

    [Fact]
    public void The_player_stands_in_the_own_colour_among_the_first_as_soon_as_the_match_begins()
    {
        // Until all rivals are there, each that comes brings the board up to date.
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
    public void Rivals_take_their_places_while_the_player_is_at_home_and_wait_there()
    {
        FeatureManager.Configuration.Gameplay.Config.PauseBotsAfterGame = true;
        Match.OnGameModeLoaded();
        RunFrames(5 * Second);
        var rivals = ServiceController.Get<ZoneManager>().Players.ToArray();
        var before = Array.ConvertAll(rivals, rival => (rival.Position, rival.ZonePercent));
        Assert.True(rivals.Length > 3);

        RunFrames(20 * Second);
        Assert.Equal(
            before,
            Array.ConvertAll(rivals, rival => (rival.Position, rival.ZonePercent))
        );

        Tap("Play");
        RunFrames(3 * Second);
        Assert.NotEqual(before[0].Position, rivals[0].Position);
    }

    [Fact]
    public void Home_shows_what_has_changed_since_it_was_opened()
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = 62;

        ServiceController.Get<HomeController>().Open();

        var home = (HomeScreenView)Ui!.CurrentScreen!;
        Assert.Equal(0.62f, home.CountryView.Progress);
        Assert.Equal(0.62f, home.CountryProgressBar.FillFraction);
    }

    [Fact]
    public void Whoever_owns_the_world_sees_all_of_it_painted()
    {
        WorldDataModel.Instance.IsInWorldCompletedMode = true;

        ServiceController.Get<HomeController>().Open();

        Assert.Equal(1, ((HomeScreenView)Ui!.CurrentScreen!).CountryView.Progress);
    }

    [Fact]
    public void A_tab_that_is_not_there_yet_says_so()
    {
        Tap("Shop");

        Assert.NotNull(UserInterface.Find("Toast"));
        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);
    }

    [Fact]
    public void A_tab_opens_after_so_many_matches_and_says_how_many_are_missing()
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
    public void The_map_opens_with_the_first_country()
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
    [InlineData(true, true, -1, HomeModel.RvTypes.StartBigger)] // characters have powers of their own
    [InlineData(true, true, 5, HomeModel.RvTypes.None)]
    public void What_a_match_can_be_begun_with(
        bool hasPowerUps,
        bool hasCharacters,
        int lastBigger,
        HomeModel.RvTypes offer
    )
    {
        AnalyticsHelper.SetGameCount(20);
        var features = FeatureManager.Configuration;
        features.PowerUps.Config.IsEnabled = hasPowerUps;
        features.PowerUps.Config.ForceHideStartBiggerAfter = lastBigger;
        features.CharacterPowers.Config.IsEnabled = hasCharacters;

        Assert.Equal(offer, HomeController.GetRvType());
    }

    [Theory]
    [InlineData("StartSize")]
    [InlineData("StartWithFever")]
    public void Whoever_leaves_the_break_for_a_better_start_is_still_at_home_without_it(
        string start
    )
    {
        AnalyticsHelper.SetGameCount(start == "StartSize" ? 0 : 8);
        Ui!.OpenScreenSync<PowerupsScreenView>();
        ServiceController.Get<HomeController>().Open();
        RunFrames(Second);

        Tap(start);
        RunFrames(Second);
        PressEscape();
        RunFrames(Second / 2);
        Assert.False(Match.IsInGame);
        Assert.Equal((false, null), (Match.TookStartRV, Match.StartingPowerup));

        Tap(start);
        RunFrames(6 * Second);

        Assert.True(Match.IsInGame);
        Assert.Equal(
            start == "StartWithFever" ? PowerUps.Get(PowerUpType.Fever) : null,
            ServiceController.Get<BonusManager>().GetCurrentPowerup(Match.MainPlayer)?.Data
        );
        // Not for the next match too.
        Assert.Equal((false, null), (Match.TookStartRV, Match.StartingPowerup));
    }

    [Fact]
    public void More_land_is_paid_once_also_while_a_full_arena_makes_room()
    {
        CurrenciesController.SetCurrency(Currency.SK, 3);
        RunFrames(5 * Second);
        var rival = ServiceController.Get<ZoneManager>().Players[0];
        rival.PlayerZone!.GenerateZoneMesh(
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
}
