using Tolva2.Boot;
using Tolva2.Chests;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Presentation;
using Tolva2.Profiles;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.XPRoad;

namespace Tolva2.Tests.XPRoad;

public sealed class XPRoadTests : GameTest
{
    public XPRoadTests() => Start();

    static XPRoadController Road => ServiceController.Get<XPRoadController>();

    static UIController Ui => ServiceController.Get<UIController>();

    static long Coins => CurrenciesController.GetCurrency(Currency.CO);

    [Fact]
    public void Each_step_of_the_XP_road_needs_more_experience_than_the_one_before()
    {
        var totals = Road.Model.Steps.Select(step => step.TotalXpRequired).ToArray();

        Assert.Equal([0, 720, 1580, 2620, 3860, 5350, 7140], totals[..7]);
        Assert.Equal((14970, 18690, 408490), (totals[9], totals[10], totals[26]));
        Assert.Equal(
            Enumerable.Range(0, 27).Select(i => i > 0 && i % 3 == 0 ? "chest_02" : ""),
            Road.Model.Steps.Select(step => step.RewardId)
        );
    }

    [Theory]
    [InlineData(-5, 0, 0f, 0f)] // from a damaged save
    [InlineData(0, 0, 0f, 0f)]
    [InlineData(719, 0, 0.9986f, 0.037f)]
    [InlineData(720, 1, 0f, 0.037f)]
    [InlineData(1150, 1, 0.5f, 0.0556f)]
    [InlineData(9_999_999, 26, 1f, 1f)]
    public void The_experience_of_the_player_decides_their_step_and_progress_on_the_XP_road(
        int xp,
        int step,
        float stepProgress,
        float totalProgress
    )
    {
        Own(xp);

        Assert.Equal(step, Road.CurrentStep.Index);
        Assert.Equal(stepProgress, Road.CurrentStepProgress, 0.001);
        Assert.Equal(totalProgress, Road.TotalProgress, 0.001);
    }

    [Fact]
    public void Rewards_of_two_XP_road_steps_reached_at_once_are_given_once_even_if_the_game_restarts()
    {
        FeatureManager.Configuration.XPRoad.Config.Rankup01Tap = "co_45";
        FeatureManager.Configuration.XPRoad.Config.Rankup02Tap = "co_45";
        FeatureManager.Configuration.XPRoad.Config.Rankup03Tap = "co_45";
        Relaunch(keepConfiguration: true);
        Own(1600);
        ShowReachedSteps();
        Assert.Equal(0, Coins);

        Relaunch(keepConfiguration: true);
        Assert.Equal(2, Road.CompletedSteps.Count);
        ShowReachedSteps();
        Tap("Anywhere"); // speeds up the animation
        RunFrames(Second / 2);
        Tap("Anywhere"); // takes the prizes
        Assert.Equal(150, Coins);

        Relaunch(keepConfiguration: true);
        Assert.Empty(Road.CompletedSteps);
        Assert.Equal(150, Coins);

        void ShowReachedSteps()
        {
            Ui.OpenPopup<XPRoadRankUpPopupView>()!
                .Show(
                    Road,
                    Road.Model.Steps[0],
                    new XPRoadStepView(new UiKit(), Road.CurrentStep, width: 984),
                    onClosed: () => { }
                );
            RunFrames(Second / 2);
        }
    }

    [Fact]
    public void The_progress_bar_beside_a_rank_leads_to_the_next_rank_even_if_the_player_has_passed_it()
    {
        var rank = new XPRoadCurrentRankView(new UiKit(), width: 984, showLeaderboard: () => { });
        rank.Show(Road.Model.Steps[0]);

        rank.ShowExperience(Road.Model, 1283);

        var texts = rank
            .Object.GetAll<Label>(includeInactive: true)
            .Select(label => label.Text)
            .ToArray();
        Assert.Contains("720/720", texts);
        Assert.Contains(Road.Model.Steps[1].Title, texts);
    }

    [Fact]
    public void Every_5_percent_of_land_gives_experience_once_the_XP_road_is_open()
    {
        Assert.False(XPEconomyHelper.TryAddPaintCollectedXP(50, out _));
        Own(1);

        Assert.False(XPEconomyHelper.TryAddPaintCollectedXP(4.99f, out _));
        Assert.True(XPEconomyHelper.TryAddPaintCollectedXP(12.5f, out var rest));
        Assert.Equal((2.5f, 11), (rest, Road.CurrentXpBalance));
    }

    [Fact]
    public void New_experience_is_added_to_the_XP_road_button_only_after_the_popups_of_the_home_screen()
    {
        Own(500);
        Road.IsFTUEComplete = true;
        Ui.OpenScreenSync<HomeScreenView>(handleNavBarAutomatically: false);

        Assert.False(Road.CheckAndShow());
        Assert.Equal(0, Road.CachedStateOnHomeVisited.XpBalance);
        Road.RefreshHomeButton();
        Assert.Equal(500, Road.CachedStateOnHomeVisited.XpBalance);
    }

    [Theory]
    [InlineData(700, false)]
    [InlineData(800, true)]
    public void The_XP_road_button_shows_an_exclamation_mark_if_a_step_can_be_claimed(
        int xp,
        bool isMarked
    )
    {
        Own(xp);
        Road.IsFTUEComplete = true;
        Ui.OpenScreenSync<HomeScreenView>(handleNavBarAutomatically: false);
        Road.CheckAndShow();
        Assert.False(HomeButtonHasExclamationMark());

        Road.RefreshHomeButton();
        RunFrames(4 * Second);
        Assert.Equal(isMarked, HomeButtonHasExclamationMark());

        static bool HomeButtonHasExclamationMark() =>
            UserInterface.Find("XPRoad")!.Object.GetAll<Label>().Any(label => label.Text == "!");
    }

    [Fact]
    public void The_XP_road_step_that_the_player_saw_last_is_also_saved_for_their_other_computers()
    {
        Own(1600);
        Road.CompleteStepsWithoutReward();

        foreach (var key in TolvaStorage.SavedKeys.ToArray())
            if (!SyncedValueGroup.All.Any(data => data.IncludesKey(key)))
                TolvaStorage.DeleteKey(key);

        Assert.Equal(2, Road.CachedStateOnXPRoadVisited.StepIndex);
    }

    [Fact]
    public void The_XP_leaderboard_keeps_its_top_three_after_a_restart_until_the_player_moves_up()
    {
        Own(100);
        Show(MakeLeaderboard());
        var first = GetSavedPodium();

        Relaunch(keepConfiguration: false);
        var board = MakeLeaderboard();
        Show(board);
        Assert.Equal(first, GetSavedPodium());

        Own(2000);
        Show(board);
        Assert.NotEqual(first, GetSavedPodium());

        void Show(XPRoadLeaderboardView view)
        {
            view.Show(Road);
            RunFrames(5);
            view.Hide(instant: true);
        }

        static string GetSavedPodium() => TolvaStorage.GetString("Tolva2.XPRoad.CachedTopPlayers");
    }

    [Fact]
    public void The_XP_leaderboard_shows_the_same_players_until_the_player_leaves_the_XP_road()
    {
        var board = MakeLeaderboard();
        var first = GetShownNames();

        Assert.Equal(first, GetShownNames());
        board.Clear();
        Assert.NotEqual(first, GetShownNames());

        string[] GetShownNames()
        {
            board.Show(Road);
            RunFrames(5);
            board.Focus(50, instantly: true);
            RunFrames(5);
            string[] names = [.. board.Object.GetAll<Label>().Select(label => label.Text)];
            board.Hide(instant: true);
            return names;
        }
    }

    static XPRoadLeaderboardView MakeLeaderboard()
    {
        var view = new XPRoadLeaderboardView("Board");
        UserInterface.AddCanvas("Board").Add(view);
        return view;
    }

    static void Own(int xp) => CurrenciesController.SetCurrency(Currency.XP, xp);

    void Relaunch(bool keepConfiguration)
    {
        var taps = FeatureManager.Configuration.XPRoad.Config.Rankup02Tap;
        RestartProgram();
        if (keepConfiguration)
        {
            var config = FeatureManager.Configuration.XPRoad.Config;
            (config.Rankup01Tap, config.Rankup02Tap, config.Rankup03Tap) = (taps, taps, taps);
        }
        Start();
    }

    static void Start()
    {
        var ui = UserInterface
            .AddCanvas("Interface")
            .Object.Add(new UIController { Configuration = UIConfiguration.Views });
        StartServices(
            ServiceControllerIds.SceneJourney,
            new WorldJourneyAdapter(),
            ui,
            ui.GetLayerRoot(UIViewLayerType.ScreensOverlay).Add(new FlyingTextController()),
            new GamePlayTextEffectController
            {
                ScreenView = ui.GetLayerRoot(UIViewLayerType.ScreensOverlay)
                    .Add(new GamePlayTextEffectView()),
            },
            new EconomyController(),
            new SkinController(),
            new SkinNotificationController(),
            new ChestsController(),
            new ProfileController(),
            new XPRoadController()
        );
    }
}
