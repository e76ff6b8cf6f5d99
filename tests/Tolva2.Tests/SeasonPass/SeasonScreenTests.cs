using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Missions;
using Tolva2.Outfits;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.SeasonPass;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.SeasonPass;

/// <summary>Somebody owns two countries, and comes home in May.</summary>
public sealed class SeasonScreenTests : MenuTest
{
    const int MostSteps = 900;

    // What with-known-chests.json puts into each.
    const string CoinsOfChest = "co_07";
    const string GemsOfChest = "ge_29";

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

    static long Balance(Currency currency) => CurrenciesController.GetCurrency(currency);

    [Fact]
    public void The_player_is_invited_and_told_once_and_finds_the_way_back()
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
        Assert.Equal(200, TakeFirstReward());
        PressEscape();
        RunFrames(Second);

        Assert.False(home.CheckAndShow());
        Tap("SeasonPass");
        RunFrames(Second);
        Assert.NotNull(UserInterface.Find("Rewards"));

        long TakeFirstReward()
        {
            Pass.ClaimReward(0, premium: false, (Element)UserInterface.Find("Rewards")!);
            return Balance(Currency.CO);
        }
    }

    [Fact]
    public void A_double_click_pays_for_one_other_mission()
    {
        CurrenciesController.SetCurrency(Currency.SK, 3);
        OpenMissions();

        for (var left = 2; left >= 1; left--)
        {
            Tap("Replace");
            RunFrames(Second / 2);
            var change = UserInterface.Find("ChangeMission")!.CanvasCentre;
            TapAt(change);
            TapAt(change);
            RunFrames(Second);
            Assert.Equal(left, Balance(Currency.SK));
        }
    }

    [Fact]
    public void With_keys_one_keeps_a_mission_too()
    {
        OpenMissions();
        Tap("Replace");
        RunFrames(Second / 2);
        Assert.NotNull(UserInterface.Find("ChangeMission"));

        Type(Key.Enter);

        Assert.Null(UserInterface.Find("ChangeMission"));
    }

    [Fact]
    public void With_keys_one_reward_leads_to_the_next()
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
    public void Each_page_knows_what_was_earned_on_the_other()
    {
        OpenMissions();
        Assert.Null(UserInterface.Find("Multiply"));

        Tap("Rewards");
        RunFrames(Second);
        foreach (
            var mission in ServiceController.Get<SeasonMissionsController>().Sections[0].Missions
        )
            ServiceController.Get<MissionProgressController>().Complete(mission);
        Assert.Equal(2, CountReady());
        Tap("Missions");
        RunFrames(Second);
        Tap("CollectAll");
        RunFrames(Second);
        Tap("Rewards");
        RunFrames(Second);

        Assert.True(Pass.NextMilestone > 2);
        Assert.True(CountReady() > 2);

        static int CountReady() =>
            Scenes
                .FindComponents<RewardView>()
                .Count(tile =>
                    tile is { IsActiveAndEnabled: true, State: RewardState.Claimable }
                    && tile.Object.GetInParents<SeasonPassMilestoneView>() is not null
                );
    }

    [Fact]
    public void A_done_mission_is_announced_when_the_chest_and_what_follows_it_are_closed()
    {
        var chests = ServiceController.Get<ChestsController>();
        Pass.MarkFtueValidated();
        chests.Open(ChestType.Rare, "test");
        RunFrames(Second);

        ServiceController
            .Get<MissionProgressController>()
            .Complete(ServiceController.Get<SeasonMissionsController>().Sections[0].Missions[0]);
        RunFrames(2 * Second);
        Assert.False(IsAnnounced());

        for (var i = 0; i < MostSteps && chests.IsOpen; i++)
        {
            AnswerWhatIsOpen();
            if (!chests.IsOpen)
                Ui!.OpenPopup<OutfitsPopupView>();
            RunFrames(Second / 2);
        }
        Assert.False(IsAnnounced());

        Ui!.CurrentPopup!.Close();
        RunFrames(Second / 2);
        Assert.True(IsAnnounced());
        // Not over the name of the country, nor how full it is.
        var country = ((HomeScreenView)Ui.CurrentScreen!).CountryArea;
        Assert.True(HeightOfWords() < country.CanvasCentre.Y);
        // Whoever plays at once would have it in the way there.
        Tap("Play");
        RunUntil(() => Ui.CurrentScreen is GameScreenView);
        RunFrames(2);
        Assert.True(HeightOfWords() > country.CanvasCentre.Y);

        static bool IsAnnounced() => Shown() is not null;

        static float HeightOfWords() => Shown()!.Object.GetAll<Label>()[0].CanvasCentre.Y;

        static MissionsNotificationView? Shown() =>
            Scenes.FindComponents<MissionsNotificationView>().Find(view => view.IsActiveAndEnabled);
    }

    [Fact]
    public void A_season_that_ends_while_the_player_is_at_home_opens_to_be_collected()
    {
        Pass.MarkFtueValidated();
        RunFrames(Second);

        Clock.SetUtc(May.AddDays(25));
        RunFrames(2 * Second);

        Assert.IsType<SeasonPassScreenView>(Ui!.CurrentScreen);
        Assert.NotNull(UserInterface.Find("CollectAll"));
    }

    /// <summary>Whoever is killed while an ended season is collected goes on there, and is paid once.</summary>
    [Fact]
    public void An_ended_season_survives_any_number_of_kills()
    {
        const int kills = 12;
        Pass.MarkFtueValidated();
        Pass.GainSeasonResource(600);
        var expected = WorthOfRoad();
        Clock.SetUtc(May.AddDays(25));
        Preferences.SaveAndWait();
        Ui!.OpenScreenSync<SeasonPassScreenView>();

        var random = new Random(1);
        var lived = 0;
        while (Pass.PendingSeasonEnding || Balance(Currency.CO) < expected.Coins)
        {
            Assert.True(
                lived < MostSteps,
                $"{Ui!.CurrentScreen} and {Ui.CurrentPopup} lead nowhere"
            );
            RunFrames(random.Next(5, 90));
            AnswerWhatIsOpen();
            if (lived++ % 10 > 0 || lived / 10 >= kills)
                continue;
            RestartAfterPowerLoss();
            Clock.SetUtc(May.AddDays(25));
            Start();
        }
        RunFrames(5 * Second);

        Assert.Equal(expected, (Balance(Currency.CO), Balance(Currency.GE), Balance(Currency.SK)));
        Assert.Equal((1, 6), (Pass.NextMilestone, Pass.Season.Index));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void What_an_ended_season_owes_is_paid_also_where_its_show_fails(int failingScene)
    {
        Pass.MarkFtueValidated();
        Pass.GainSeasonResource(600);
        var expected = WorthOfRoad();
        Clock.SetUtc(May.AddDays(25));
        Ui!.OpenScreenSync<SeasonPassScreenView>();
        RunFrames(Second);

        Tap("Reward"); // whichever it is, it takes all
        RunUntil(() => !Pass.PendingSeasonEnding, failingScene);
        ExpectError("This scene fails");
        for (var i = 0; i < MostSteps && Balance(Currency.CO) < expected.Coins; i++)
        {
            RunFrames(Second / 2);
            AnswerWhatIsOpen();
        }

        Assert.Equal(expected, (Balance(Currency.CO), Balance(Currency.GE), Balance(Currency.SK)));
    }

    void OpenMissions()
    {
        Pass.MarkFtueValidated();
        Ui!.OpenScreenSync<SeasonPassScreenView>();
        RunFrames(Second);
        Tap("Missions");
        RunFrames(Second);
    }

    /// <summary>Who was killed after the last prize finds nothing left, and only goes home.</summary>
    void AnswerWhatIsOpen()
    {
        foreach (var name in (string[])["OpenChest", "Anywhere", "Collect", "CollectAll", "Home"])
            if (
                UserInterface.Find(name) is { } answer
                && UserInterface.IsReachableByPointer(answer)
            )
                Tap(name);
    }

    /// <summary>With what lies in its chests.</summary>
    static (long Coins, long Gems, long Tickets) WorthOfRoad()
    {
        var economy = ServiceController.Get<EconomyController>();
        var worth = (Coins: Balance(Currency.CO), Gems: Balance(Currency.GE), Tickets: 0L);
        for (var milestone = 0; milestone < Pass.NextMilestone; milestone++)
            foreach (var premium in (bool[])[false, true])
                Add(Pass.GetReward(milestone, premium).CurrencyReward);
        return worth;

        void Add(CurrencyAmount amount)
        {
            if (amount.IsChest())
            {
                Add(economy.GetTap(CoinsOfChest));
                if (amount.ChestType != ChestType.Coins)
                    Add(economy.GetTap(GemsOfChest));
                return;
            }
            worth.Coins += amount.Currency == Currency.CO ? amount.Quantity : 0;
            worth.Gems += amount.Currency == Currency.GE ? amount.Quantity : 0;
            worth.Tickets += amount.Currency == Currency.SK ? amount.Quantity : 0;
        }
    }
}
