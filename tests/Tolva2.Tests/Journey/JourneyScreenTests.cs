using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Journey;
using Tolva2.JourneyUi;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;
using Tolva2.Ui;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Tests.Journey;

/// <summary>Tests for the journey in the full game, with its screens and restarts.</summary>
public sealed class JourneyScreenTests() : FullGameTest(JourneyConfigurationFile)
{
    const int MaxFramesOnScreen = 60 * Second;

    /// <summary>Number of scenes that are shown after a country is conquered, until the next match starts.</summary>
    const int ConquestSceneCount = 15;

    static readonly string JourneyConfigurationFile = Path.Combine(
        AppContext.BaseDirectory,
        "with-journey.json"
    );

    static JourneyDataModel Data => ServiceController.Get<JourneyController>().DataModel;

    static ChestsController Chests => ServiceController.Get<ChestsController>();

    [Fact]
    public void Countries_conquered_in_the_journey_survive_restarts_and_switches_to_the_world_map()
    {
        Win(count: 3);
        Restart(inJourney: true); // closes the game during the celebration of a conquest
        RunUntil(() => Chests.IsOpen);
        Chests.PostponeChests();
        Assert.Equal(JourneyDataModel.NoReward, Data.PendingRewardIndex);

        Win(count: 3);
        Restart(inJourney: true);
        Win(count: 4);
        var owned = Data.PlayerCountries.ToArray();
        Assert.Equal(10, owned.Length);

        Restart(inJourney: false);
        Assert.Equal(
            owned,
            ServiceController
                .Get<WorldSimulationController>()
                .LocalPlayer.Countries.Select(country => country.Code)
        );
        Restart(inJourney: true);
        Assert.Equal(owned, Data.PlayerCountries);
        Assert.True(Data.IsFollowingOrder);
    }

    [Fact]
    public void A_chest_for_a_conquest_counts_for_missions_even_if_the_game_was_closed_before_it_opened()
    {
        List<AnalyticsEvent> events = [];
        Win(count: 3);
        ZandorHalvex.EventTracked += events.Add;
        Restart(inJourney: true);
        RunUntil(() => Chests.IsOpen);
        ZandorHalvex.EventTracked -= events.Add;

        // Missions count a chest together with the analytics.
        Assert.Single(events, item => item.Name == "new_item");
    }

    [Fact]
    public void After_a_conquest_in_the_journey_the_globe_opens_and_then_the_next_match_starts()
    {
        EventBus.FireCoreMatchFinished(100);
        Assert.IsType<JourneyLevelEndScreenView>(Ui!.CurrentScreen);

        Skip<JourneyLevelEndScreenView>();
        Assert.IsType<JourneyScreenView>(Ui.CurrentScreen);
        Skip<JourneyScreenView>();

        RunUntil(() => Match.IsInGame);
        Assert.Equal("ca", Data.CurrentCountryCode);
    }

    [Fact]
    public void The_header_counts_new_coins_again_after_a_reward_for_conquered_countries_in_the_journey()
    {
        Win(count: 2);
        Restart(inJourney: true);
        EventBus.FireCoreMatchFinished(100);
        Skip<JourneyLevelEndScreenView>();
        Skip<JourneyScreenView>();
        RunUntil(() => Match.IsInGame);
        ServiceController.Get<HeaderView>().Show();

        CurrenciesController.AddCurrency(Currency.CO, 7, Placement.debug);

        Assert.Equal(
            CurrenciesController.GetCurrency(Currency.CO),
            ((Counter)UserInterface.Find("CO")!).Value
        );
    }

    [Fact]
    public void The_screen_after_a_journey_match_says_how_many_percent_of_the_country_were_painted()
    {
        EventBus.FireCoreMatchFinished(60);

        RunUntil(() =>
            Ui!.CurrentScreen!.Object.GetAll<Label>().Any(label => label.Text == "+60% PAINTED!")
        );
    }

    [Fact]
    public void The_flag_of_a_conquered_country_appears_after_the_progress_bar_of_the_match_is_gone()
    {
        Data.CurrentCountryProgress = 60;
        EventBus.FireCoreMatchFinished(90);
        RunUntil(() => UserInterface.Find("Share") is not null);

        RunUntil(() => UserInterface.Find("Country Flag") is not null);

        Assert.Null(UserInterface.Find("Share"));
    }

    [Fact]
    public void The_home_screen_still_opens_if_the_screen_after_a_journey_match_fails_with_an_error()
    {
        Ui!.GetScreenSync<JourneyLevelEndScreenView>()!.Prizes = null!;

        EventBus.FireCoreMatchFinished(34);
        RunUntil(() => Ui.CurrentScreen is HomeScreenView);

        ExpectError("cannot be shown");
        Assert.Equal(34, Data.CurrentCountryProgress);
    }

    [Fact]
    public void The_home_screen_opens_if_the_globe_cannot_show_a_conquest_because_of_missing_data()
    {
        EventBus.FireCoreMatchFinished(100);
        ((JourneyLevelEndScreenView)Ui!.CurrentScreen!).Model.OldPlayerCountries = null!;

        Skip<JourneyLevelEndScreenView>();

        RunUntil(() => Ui.CurrentScreen is HomeScreenView);
        ExpectError("An animation on the journey's map failed");
        Assert.Equal(["us"], Data.PlayerCountries);
    }

    public static TheoryData<int> SceneIndices => [.. Enumerable.Range(0, ConquestSceneCount)];

    [Theory, MemberData(nameof(SceneIndices))]
    public void An_exception_in_any_animation_after_a_journey_conquest_does_not_freeze_the_game(
        int scene
    )
    {
        EventBus.FireCoreMatchFinished(100);

        RunUntil(
            () => Match.IsInGame || Ui!.CurrentScreen is HomeScreenView,
            failingSceneIndex: scene
        );

        ExpectError("");
        Assert.Equal("ca", Data.CurrentCountryCode);
        Assert.False(Clock.IsPaused);
    }

    [Fact]
    public void The_globe_can_still_be_dragged_after_the_character_failed_to_hop_to_the_next_country()
    {
        var map = ServiceController.Get<JourneyMapView>();
        var nowhere = new WorldV3CountryModel { Code = "atlantis", Name = "Atlantis" };
        ServiceController.Get<JourneyUiController>().OpenMap();
        var show = map.PlayTransitionToNextSequence(
            new()
            {
                NextCountry = nowhere,
                LastCountryTarget = JourneyCountryTargetModel.None,
                NewCountryTarget = JourneyCountryTargetModel.None,
            }
        );
        RunFrames(2);
        Assert.IsType<KeyNotFoundException>(show.Exception?.InnerException);

        ServiceController.Get<HomeController>().Open();
        RunFrames(Second);
        ServiceController.Get<JourneyUiController>().OpenMap();
        RunFrames(Second);

        Assert.True(ServiceController.Get<WorldMapInputController>().AllowsPanAndZoom);
        Tap("Home");
        RunUntil(() => Ui!.CurrentScreen is HomeScreenView);
    }

    [Fact]
    public void The_focus_stays_on_a_country_of_the_globe_when_Enter_shows_its_name()
    {
        Win(count: 12);
        Restart(inJourney: true);
        Ui!.Clear();
        ServiceController.Get<JourneyUiController>().OpenMap();
        RunFrames(2 * Second);

        MenuFocus.SetDefaultFocus(UserInterface.Find("mx")!);
        Type(Key.Enter);
        RunFrames(2 * Second);

        Assert.Equal("mx", MenuFocus.FocusedElement?.Name);
    }

    [Fact]
    public void The_leaderboard_names_the_opponents_who_took_countries_while_the_player_was_away()
    {
        Win(ServiceController.Get<JourneyController>().CountryCount);
        ServiceController.Get<JourneyController>().League.SetWorldLeagueIntroCompleted();
        Restart(inJourney: true);
        Clock.SetUtc(Clock.UtcNow.AddDays(2));
        Ui!.Clear();

        ServiceController.Get<JourneyUiController>().OpenMap();
        RunUntil(() => Data.PendingCaptures.Count > 0);
        var lost = Data.PendingCaptures.ToArray();
        var screen = Assert.IsType<JourneyScreenView>(Ui.CurrentScreen);
        Assert.Equal(lost.Reverse(), screen.Attacks);
        Assert.True(screen.Players[0].IsPlayer);
        RunFrames(Second);
        Tap("Leaderboard");
        RunFrames(Second);

        Assert.Contains(lost[^1].Profile.Name, GetPopupTexts());
        Assert.Empty(Data.PendingCaptures);
        Tap("Close");
        RunFrames(Second);
        Tap("Leaderboard"); // no opponent has taken a country since the last visit
        Assert.IsType<WorldLeagueLeaderboardPopupView>(Ui.CurrentPopup);
    }

    /// <summary>Wins matches without waiting for the screens after them.</summary>
    static void Win(int count)
    {
        for (var i = 0; i < count; i++)
            EventBus.FireCoreMatchFinished(100);
    }

    void Restart(bool inJourney)
    {
        ConfigurationFiles = inJourney ? [JourneyConfigurationFile] : [];
        RestartProgram();
        Start();
    }

    /// <summary>Taps once per second until a screen of type T has closed.</summary>
    void Skip<T>()
    {
        for (var i = 0; i < MaxFramesOnScreen && Ui!.CurrentScreen is T && !Match.IsInGame; i++)
        {
            if (i % Second == 0)
                TapAt(new(540, 300));
            RunFrames();
        }
    }

    static IEnumerable<string> GetPopupTexts() =>
        Ui!.CurrentPopup!.Object.GetAll<Label>().Select(label => label.Text);
}
