using Tolva2.Chests;
using Tolva2.Journey;
using Tolva2.JourneyUi;
using Tolva2.Screens;
using Tolva2.Tests.Screens;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Tests.Journey;

/// <summary>The journey in the whole game, from match to match and from start to start.</summary>
public sealed class JourneyGameTests() : FullGameTest(WithJourney)
{
    const int Patience = 60 * Second;

    /// <summary>A conquest, from its flag to the next country, has so many.</summary>
    const int Scenes = 15;

    static readonly string WithJourney = Path.Combine(
        AppContext.BaseDirectory,
        "with-journey.json"
    );

    static JourneyDataModel Data => ServiceController.Get<JourneyController>().DataModel;

    static ChestsController Chests => ServiceController.Get<ChestsController>();

    [Fact]
    public void Ten_countries_go_through_every_restart_and_a_goal_pays_once()
    {
        Win(countries: 3);
        Restart(isEnabled: true); // in the middle of the celebration
        RunUntil(() => Chests.IsOpen);
        Chests.PostponeChests();
        Assert.Equal(JourneyDataModel.NoReward, Data.PendingRewardIndex);

        Win(countries: 3);
        Restart(isEnabled: true);
        Win(countries: 4);
        var owned = Data.PlayerCountries.ToArray();
        Assert.Equal(10, owned.Length);

        Restart(isEnabled: false);
        Assert.Equal(
            owned,
            ServiceController
                .Get<WorldSimulationController>()
                .LocalPlayer.Countries.Select(country => country.Code)
        );
        Restart(isEnabled: true);
        Assert.Equal(owned, Data.PlayerCountries);
        Assert.True(Data.IsFollowingOrder);
    }

    [Fact]
    public void A_conquest_leads_over_the_map_into_the_next_match()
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
    public void A_picture_that_cannot_be_shown_holds_nobody_up()
    {
        Ui!.GetScreenSync<JourneyLevelEndScreenView>()!.Prizes = null!;

        EventBus.FireCoreMatchFinished(34);
        RunUntil(() => Ui.CurrentScreen is HomeScreenView);

        ExpectError("cannot be shown");
        Assert.Equal(34, Data.CurrentCountryProgress);
    }

    [Fact]
    public void A_conquest_that_cannot_be_celebrated_leads_home()
    {
        EventBus.FireCoreMatchFinished(100);
        ((JourneyLevelEndScreenView)Ui!.CurrentScreen!).Model.OldPlayerCountries = null!;

        Skip<JourneyLevelEndScreenView>();

        RunUntil(() => Ui.CurrentScreen is HomeScreenView);
        ExpectError("cannot be shown");
        Assert.Equal(["us"], Data.PlayerCountries);
    }

    public static TheoryData<int> EachScene => [.. Enumerable.Range(0, Scenes)];

    [Theory, MemberData(nameof(EachScene))]
    public void A_scene_that_fails_after_a_conquest_holds_nobody_up(int scene)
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
    public void A_hop_that_cannot_be_shown_leaves_a_map_that_can_be_used()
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
    public void The_league_takes_countries_while_the_player_is_away_and_says_who_did()
    {
        Win(ServiceController.Get<JourneyController>().CountryCount);
        ServiceController.Get<JourneyController>().League.SetWorldLeagueIntroCompleted();
        Restart(isEnabled: true);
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

        Assert.Contains(lost[^1].Profile.Name, Texts());
        Assert.Empty(Data.PendingCaptures);
        Tap("Close");
        RunFrames(Second);
        Tap("Leaderboard"); // without any news
        Assert.IsType<WorldLeagueLeaderboardPopupView>(Ui.CurrentPopup);
    }

    /// <summary>Nobody waits for what is shown.</summary>
    static void Win(int countries)
    {
        for (var i = 0; i < countries; i++)
            EventBus.FireCoreMatchFinished(100);
    }

    void Restart(bool isEnabled)
    {
        ConfigurationFiles = isEnabled ? [WithJourney] : [];
        RestartProgram();
        Start();
    }

    /// <summary>A player who has seen it all often enough.</summary>
    void Skip<T>()
    {
        for (var i = 0; i < Patience && Ui!.CurrentScreen is T && !Match.IsInGame; i++)
        {
            if (i % Second == 0)
                TapAt(new(540, 300));
            RunFrames();
        }
    }

    static IEnumerable<string> Texts() =>
        Ui!.CurrentPopup!.Object.GetAll<Label>().Select(label => label.Text);
}
