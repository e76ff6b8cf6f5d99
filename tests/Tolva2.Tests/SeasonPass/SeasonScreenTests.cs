using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Missions;
using Tolva2.Outfits;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.SeasonPass;
using Tolva2.TeamBattle;
using Tolva2.Tests.Screens;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Tests.SeasonPass;

/// <summary>
/// Tests for the season's screens in the full game. The date is in May, and the player has conquered two countries.
/// </summary>
public sealed class SeasonScreenTests : FullGameTest
{
    const int MaxSteps = 900;

    // Coins in each chest, as set in with-known-chests.json.
    const string ChestCoinsTapId = "co_07";
    const string ChestGemsTapId = "ge_29";

    static readonly DateTime May = new(2027, 5, 10, 12, 0, 0, DateTimeKind.Utc);

    public SeasonScreenTests()
        : base(
            Path.Combine(AppContext.BaseDirectory, "with-season.json"),
            Path.Combine(AppContext.BaseDirectory, "with-known-chests.json")
        )
    {
        Clock.SetUtc(May);
        WorldDataModel.Instance.TotalCountriesConqueredCount = 2;
    }

    static SeasonPassManager Pass => ServiceController.Get<SeasonPassManager>();

    static long GetBalance(Currency currency) => CurrenciesController.GetCurrency(currency);

    static void CompleteDailyMission() =>
        ServiceController
            .Get<MissionProgressController>()
            .Complete(ServiceController.Get<SeasonMissionsController>().Sections[0].Missions[0]);

    static bool IsAnnounced() => FindAnnouncement() is not null;

    static MissionsNotificationView? FindAnnouncement() =>
        Scenes.FindComponents<MissionsNotificationView>().Find(view => view.IsActiveAndEnabled);

    [Fact]
    public void The_season_is_introduced_once_and_then_opens_from_a_button_on_the_home_screen()
    {
        var home = ServiceController.Get<SeasonPassHomeController>();
        Assert.Null(UserInterface.Find("SeasonPass"));
        Assert.True(home.CheckAndShow());
        Assert.IsType<SeasonPassFtueView>(Ui!.CurrentPopup);

        RunFrames(Second);
        Tap("LetsGo");
        RunFrames(2 * Second);
        Assert.IsType<SeasonPassScreenView>(Ui.CurrentScreen);
        Assert.Null(UserInterface.Find("Rewards"));
        Tap("LetsGo");
        RunFrames(Second);
        Assert.Equal(200, ClaimFirstReward());
        PressEscape();
        RunFrames(Second);

        Assert.False(home.CheckAndShow());
        Tap("SeasonPass");
        RunFrames(Second);
        Assert.NotNull(UserInterface.Find("Rewards"));

        long ClaimFirstReward()
        {
            Pass.ClaimReward(0, premium: false, (Element)UserInterface.Find("Rewards")!);
            return GetBalance(Currency.CO);
        }
    }

    [Fact]
    public void A_double_click_on_the_button_that_replaces_a_mission_costs_only_one_ticket()
    {
        CurrenciesController.SetCurrency(Currency.SK, 3);
        OpenMissionsTab();

        for (var left = 2; left >= 1; left--)
        {
            Tap("Replace");
            RunFrames(Second / 2);
            var change = UserInterface.Find("ChangeMission")!.CanvasCentre;
            TapAt(change);
            TapAt(change);
            RunFrames(Second);
            Assert.Equal(left, GetBalance(Currency.SK));
        }
    }

    [Fact]
    public void Enter_declines_the_offer_to_replace_a_mission()
    {
        OpenMissionsTab();
        Tap("Replace");
        RunFrames(Second / 2);
        Assert.NotNull(UserInterface.Find("ChangeMission"));

        Type(Key.Enter);

        Assert.Null(UserInterface.Find("ChangeMission"));
    }

    [Fact]
    public void Pressing_Enter_repeatedly_claims_one_season_reward_after_another()
    {
        Pass.MarkFtueValidated();
        Ui!.OpenScreenSync<SeasonPassScreenView>();
        RunFrames(Second);
        MenuFocus.SetDefaultFocus(
            Scenes
                .FindComponents<RewardView>()
                .First(tile =>
                    tile is { State: RewardState.Claimable }
                    && tile.Object.GetInParents<SeasonPassMilestoneView>() is not null
                )
        );

        for (var i = 0; i < 2; i++)
        {
            Type(Key.Enter);
            RunFrames(Second);
        }

        Assert.Equal(0, Pass.ClaimableRewardsCount);
    }

    [Fact]
    public void Claimed_missions_make_new_rewards_claimable_on_the_rewards_tab_of_the_season()
    {
        OpenMissionsTab();
        Assert.Null(UserInterface.Find("Multiply"));

        Tap("Rewards");
        RunFrames(Second);
        foreach (
            var mission in ServiceController.Get<SeasonMissionsController>().Sections[0].Missions
        )
            ServiceController.Get<MissionProgressController>().Complete(mission);
        Assert.Equal(2, CountClaimableRewards());
        Tap("Missions");
        RunFrames(Second);
        Tap("CollectAll");
        RunFrames(Second);
        Tap("Rewards");
        RunFrames(Second);

        Assert.True(Pass.NextMilestone > 2);
        Assert.True(CountClaimableRewards() > 2);

        static int CountClaimableRewards() =>
            Scenes
                .FindComponents<RewardView>()
                .Count(tile =>
                    tile is { IsActiveAndEnabled: true, State: RewardState.Claimable }
                    && tile.Object.GetInParents<SeasonPassMilestoneView>() is not null
                );
    }

    [Fact]
    public void A_mission_reward_is_doubled_even_if_midnight_comes_while_the_player_waits_for_it()
    {
        CurrenciesController.SetCurrency(Currency.SK, 0);
        OpenMissionsTab();
        CompleteDailyMission();
        RunFrames(Second);
        var mission = ServiceController.Get<SeasonMissionsController>().Sections[0].Missions[0];
        var (reward, gained) = (mission.Reward, 0);
        Pass.CurrencyCountUpdated += (_, change) => gained += Math.Max(0, change);

        Tap("Multiply");
        RunFrames(Second);
        Assert.NotNull(UserInterface.Find("LeaveBreak"));
        Clock.SetUtc(May.AddDays(1));
        RunFrames(6 * Second);

        Assert.Equal(2 * reward, gained);
        Assert.DoesNotContain(
            mission,
            ServiceController.Get<SeasonMissionsController>().Sections[0].Missions
        );
    }

    [Fact]
    public void A_completed_mission_is_announced_only_after_all_chests_and_popups_are_closed()
    {
        var chests = ServiceController.Get<ChestsController>();
        Pass.MarkFtueValidated();
        chests.Open(ChestType.Rare, "test");
        RunFrames(Second);

        CompleteDailyMission();
        RunFrames(2 * Second);
        Assert.False(IsAnnounced());

        for (var i = 0; i < MaxSteps && chests.IsOpen; i++)
        {
            ClickThroughOpenViews();
            if (!chests.IsOpen)
                Ui!.OpenPopup<OutfitsPopupView>();
            RunFrames(Second / 2);
        }
        Assert.False(IsAnnounced());

        Ui!.CurrentPopup!.Close();
        RunFrames(Second / 2);
        Assert.True(IsAnnounced());
        // On the home screen, the banner must not cover the name and the progress of the country.
        var country = ((HomeScreenView)Ui.CurrentScreen!).CountryContainer;
        Assert.True(GetAnnouncementHeight() < country.CanvasCentre.Y);
        // In a match, the banner moves up, where it does not cover the arena.
        Tap("Play");
        RunUntil(() => Ui.CurrentScreen is GameScreenView);
        RunFrames(2);
        Assert.True(GetAnnouncementHeight() > country.CanvasCentre.Y);

        static float GetAnnouncementHeight() =>
            FindAnnouncement()!.Object.GetAll<Label>()[0].CanvasCentre.Y;
    }

    [Fact]
    public void A_completed_mission_is_announced_only_on_screens_that_show_the_balances()
    {
        Pass.MarkFtueValidated();
        Ui!.OpenScreenSync<TeamBattleScreenViewV2>();

        CompleteDailyMission();
        RunFrames(2 * Second);
        Assert.False(IsAnnounced());

        Tap("Home");
        RunFrames(Second);
        Assert.True(IsAnnounced());
    }

    [Fact]
    public void The_season_screen_opens_by_itself_if_the_season_ends_while_the_home_screen_is_open()
    {
        Pass.MarkFtueValidated();
        RunFrames(Second);

        Clock.SetUtc(May.AddDays(25));
        RunFrames(2 * Second);

        Assert.IsType<SeasonPassScreenView>(Ui!.CurrentScreen);
        Assert.NotNull(UserInterface.Find("CollectAll"));
    }

    [Fact]
    public void The_back_button_starts_the_next_season_if_the_last_one_has_no_unclaimed_rewards()
    {
        Pass.MarkFtueValidated();
        Pass.ClaimRemainingRewards(new Element("Source"));
        Clock.SetUtc(May.AddDays(25));
        Ui!.OpenScreenSync<SeasonPassScreenView>();
        RunFrames(Second);

        Assert.DoesNotContain(Scenes.FindComponents<SeasonPassMilestoneView>(), row =>
            row.GetRewardTile(premium: true).State == RewardState.Closed
        );
        Assert.DoesNotContain(Scenes.FindComponents<Label>(), label =>
            label is { IsActiveAndEnabled: true, Text: "You made it to step 0!" }
        );

        Tap("Home");
        RunFrames(Second);
        Assert.IsType<HomeScreenView>(Ui.CurrentScreen);
        Assert.Equal(6, Pass.Season.Index);
    }

    [Fact]
    public void The_missions_tab_counts_the_daily_present_until_the_player_has_claimed_it()
    {
        OpenMissionsTab();
        Tap("Rewards");
        Assert.Equal("1", GetBadgeText());

        ServiceController.Get<DailyBonusManager>().ClaimDailyBonus(new Element("Source"));

        Assert.Null(GetBadgeText());

        static string? GetBadgeText() =>
            Scenes
                .FindComponents<TabBar>()
                .First(tabs => tabs.IsActiveAndEnabled)
                .GetTab(0)!
                .Object.GetInChildren<NavBarNotificationView>()
                ?.Object.GetInChildren<Label>()
                ?.Text;
    }

    /// <summary>Kills the game 12 times while the player collects the rewards.</summary>
    [Fact]
    public void Rewards_of_an_ended_season_are_given_exactly_once_even_if_the_game_is_killed_meanwhile()
    {
        const int kills = 12;
        Pass.MarkFtueValidated();
        Pass.GainSeasonResource(600);
        var expected = GetExpectedBalances();
        Clock.SetUtc(May.AddDays(25));
        Preferences.SaveAndWait();
        Ui!.OpenScreenSync<SeasonPassScreenView>();

        var random = new Random(1);
        var lived = 0;
        while (Pass.PendingSeasonEnding || GetBalance(Currency.CO) < expected.Coins)
        {
            Assert.True(
                lived < MaxSteps,
                $"{Ui!.CurrentScreen} and {Ui.CurrentPopup} lead nowhere"
            );
            RunFrames(random.Next(5, 90));
            ClickThroughOpenViews();
            if (lived++ % 10 > 0 || lived / 10 >= kills)
                continue;
            RestartAfterPowerLoss();
            Clock.SetUtc(May.AddDays(25));
            Start();
        }
        RunFrames(5 * Second);

        Assert.Equal(
            expected,
            (GetBalance(Currency.CO), GetBalance(Currency.GE), GetBalance(Currency.SK))
        );
        Assert.Equal((1, 6), (Pass.NextMilestone, Pass.Season.Index));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void All_rewards_of_an_ended_season_are_given_even_if_their_animation_fails(
        int failingScene
    )
    {
        Pass.MarkFtueValidated();
        Pass.GainSeasonResource(600);
        var expected = GetExpectedBalances();
        Clock.SetUtc(May.AddDays(25));
        Ui!.OpenScreenSync<SeasonPassScreenView>();
        RunFrames(Second);

        Tap("Reward"); // a tap on any reward collects all of them
        RunUntil(() => !Pass.PendingSeasonEnding, failingScene);
        ExpectError("This scene fails");
        for (var i = 0; i < MaxSteps && GetBalance(Currency.CO) < expected.Coins; i++)
        {
            RunFrames(Second / 2);
            ClickThroughOpenViews();
        }

        Assert.Equal(
            expected,
            (GetBalance(Currency.CO), GetBalance(Currency.GE), GetBalance(Currency.SK))
        );
    }

    void OpenMissionsTab()
    {
        Pass.MarkFtueValidated();
        Ui!.OpenScreenSync<SeasonPassScreenView>();
        RunFrames(Second);
        Tap("Missions");
        RunFrames(Second);
    }

    /// <summary>Taps all buttons that lead on, from opening a chest to returning to the home screen.</summary>
    void ClickThroughOpenViews()
    {
        foreach (var name in (string[])["OpenChest", "Anywhere", "Collect", "CollectAll", "Home"])
            if (
                UserInterface.Find(name) is { } answer
                && UserInterface.IsReachableByPointer(answer)
            )
                Tap(name);
    }

    /// <summary>Returns the balances after all rewards of the season were collected, including the contents of chests.</summary>
    static (long Coins, long Gems, long Tickets) GetExpectedBalances()
    {
        var economy = ServiceController.Get<EconomyController>();
        var worth = (Coins: GetBalance(Currency.CO), Gems: GetBalance(Currency.GE), Tickets: 0L);
        for (var milestone = 0; milestone < Pass.NextMilestone; milestone++)
            foreach (var premium in (bool[])[false, true])
                Add(Pass.GetReward(milestone, premium).CurrencyReward);
        return worth;

        void Add(CurrencyAmount amount)
        {
            if (amount.IsChest())
            {
                Add(economy.GetTap(ChestCoinsTapId));
                if (amount.ChestType != ChestType.Coins)
                    Add(economy.GetTap(ChestGemsTapId));
                return;
            }
            worth.Coins += amount.Currency == Currency.CO ? amount.Quantity : 0;
            worth.Gems += amount.Currency == Currency.GE ? amount.Quantity : 0;
            worth.Tickets += amount.Currency == Currency.SK ? amount.Quantity : 0;
        }
    }
}
