using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Chests;

/// <summary>Tests for the chest room, where the player opens three chests with three keys.</summary>
public sealed class ChestroomTests : FullGameTest
{
    const int Gem = 25;
    const int Skin = 250;

    public ChestroomTests()
    {
        AnalyticsHelper.SetGameCount(10);
        ServiceController.Get<HomeController>().Open();
    }

    static ChestroomController Keys => ServiceController.Get<ChestroomController>();

    /// <summary>Value of all coins, gems and skins of the player, in coins.</summary>
    static long TotalValueInCoins =>
        CurrenciesController.GetCurrency(Currency.CO)
        + Gem * CurrenciesController.GetCurrency(Currency.GE)
        + Skin * ServiceController.Get<SkinController>().GetAllShopSkins().Count(s => !s.IsLocked);

    static long GetValueInCoins(CurrencyAmount prize) =>
        prize.Quantity * (prize.Currency == Currency.GE ? Gem : 1);

    [Fact]
    public void All_nine_chests_of_the_chest_room_can_be_opened_with_three_keys_and_two_tickets()
    {
        CurrenciesController.SetCurrency(Currency.SK, 2);
        OpenChestRoomWithKeys(4);
        Assert.Equal(0, Keys.KeysCount);
        var before = TotalValueInCoins;

        for (var number = 1; number <= 9; number++)
        {
            var poorer = TotalValueInCoins;
            Tap($"Chest{number}");
            Assert.True(TotalValueInCoins > poorer, $"Chest {number} is paid when it is tapped");
            if (number % 3 > 0)
                continue;
            RunFrames(4 * Second);
            if (number == 9)
                continue;
            Tap("MoreKeys");
            RunFrames(Second);
            // Escape must not close the chest room while the player has unused keys.
            PressEscape();
        }
        RunFrames(3 * Second);

        // The best prize is always a skin, unless the player owns all skins.
        var others = ServiceController
            .Get<EconomyController>()
            .GetTaps(FeatureManager.Configuration.ChestroomV2.Config.Taps[..^1]);
        Assert.Equal(before + others.Sum(GetValueInCoins) + Skin, TotalValueInCoins);
        Assert.Equal(0, CurrenciesController.GetCurrency(Currency.SK));
        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);
    }

    [Fact]
    public void The_balances_reappear_after_a_chest_won_in_the_chest_room_is_closed()
    {
        FeatureManager.Configuration.ChestroomV2.Config.Taps = ["chest_01", "co_03"];
        ChestroomController.ChestRoomsOpenedCount = 1;
        OpenChestRoomWithKeys(3);

        Tap("Chest1");
        RunFrames(2 * Second);
        Assert.IsType<ChestsPopupView>(Ui!.CurrentPopup);
        var chests = ServiceController.Get<ChestsController>();
        chests.Claim();
        chests.Close();
        RunFrames(3 * Second);

        Assert.True(ServiceController.Get<HeaderView>().IsActive);
    }

    [Fact]
    public void No_sound_keeps_playing_after_a_chest_is_closed()
    {
        ServiceController.Get<ChestsController>().Open(ChestType.Gems, "test");
        while (Ui!.CurrentPopup is ChestsPopupView chest)
        {
            chest.GoBack();
            RunFrames(Second);
        }
        RunFrames(3 * Second);

        Assert.Empty(Sounds.Effects.PlayingSounds);
    }

    [Theory]
    [InlineData(0, 3)]
    [InlineData(1, 2)]
    [InlineData(3, 3)]
    [InlineData(4, 2)]
    [InlineData(6, 0)]
    public void A_restart_in_the_chest_room_keeps_the_prizes_and_the_unused_keys(
        int openedChests,
        int keysLeft
    )
    {
        CurrenciesController.SetCurrency(Currency.SK, 1);
        OpenChestRoomWithKeys(3);
        for (var number = 1; number <= openedChests; number++)
        {
            if (number == 4)
                SpendTicketOnKeys();
            Tap($"Chest{number}");
        }
        if (openedChests == 3)
            SpendTicketOnKeys();
        var wealth = TotalValueInCoins;

        RestartProgram();
        Start();

        Assert.Equal(wealth, TotalValueInCoins);
        // With three keys, the chest room opens again at the start of the game and takes them.
        Assert.Equal(keysLeft == 3, Ui!.CurrentScreen is ChestroomScreenView);
        Assert.Equal(keysLeft % 3, Keys.KeysCount);
    }

    [Theory]
    [InlineData(true, 0, 2)]
    [InlineData(false, 6, 8)]
    public void The_best_prize_is_in_the_first_three_chests_only_on_the_first_visit_to_the_chest_room(
        bool isFirstVisit,
        int firstIndex,
        int lastIndex
    )
    {
        var places = new HashSet<int>();
        for (var i = 0; i < 60; i++)
        {
            var prizes = ChestroomPrizes.Draw(9, isFirstVisit);
            Assert.Equal(9, prizes.All.Count);
            places.Add(prizes.All.ToList().IndexOf(prizes.Best));
        }
        Assert.Equal((firstIndex, lastIndex, 3), (places.Min(), places.Max(), places.Count));
    }

    [Fact]
    public void A_list_of_three_prizes_fills_all_nine_chests_even_if_the_player_owns_every_skin()
    {
        SetCoinRewards(("co_03", 25), ("co_07", 100));
        FeatureManager.Configuration.ChestroomV2.Config.Taps = ["co_03", "co_07", "ge_30"];
        foreach (var skin in ServiceController.Get<SkinController>().GetAllShopSkins())
            skin.SetLocked(false);

        var prizes = ChestroomPrizes.Draw(9, isFirstRoom: true);

        Assert.Equal(new(Currency.GE, 8), prizes.Best.Amount);
        Assert.Same(prizes.Best, prizes.All[^1]);
        Assert.Equal(
            4,
            prizes.All.Count(prize => prize.Amount == new CurrencyAmount(Currency.CO, 25))
        );
        Assert.Equal(4, prizes.All.Count(prize => prize is { Amount.Quantity: 100, PileSize: 1 }));
    }

    [Fact]
    public void The_chest_room_can_contain_the_tenth_configured_prize_although_it_has_only_nine_chests()
    {
        SetCoinRewards(("co_03", 25), ("co_07", 100));
        FeatureManager.Configuration.ChestroomV2.Config.Taps =
        [
            .. Enumerable.Repeat("co_03", 9),
            "co_07",
            "ge_30",
        ];

        var prizes = Enumerable
            .Range(0, 60)
            .SelectMany(_ => ChestroomPrizes.Draw(9, isFirstRoom: true).All);

        Assert.Contains(prizes, prize => prize.Amount.Quantity == 100);
    }

    [Fact]
    public void A_double_click_on_the_offer_of_more_keys_costs_only_one_ticket()
    {
        CurrenciesController.SetCurrency(Currency.SK, 2);
        OpenChestRoomWithKeys(3);
        for (var number = 1; number <= 3; number++)
            Tap($"Chest{number}");
        for (var i = 0; i < 2; i++)
        {
            PressEscape();
            RunFrames(Second / 4);
        }

        Tap("MoreKeys");
        RunFrames(5);
        Tap("MoreKeys");
        RunFrames(Second);

        Assert.Equal(1, CurrenciesController.GetCurrency(Currency.SK));
        Tap("Chest4");
        Assert.Equal(2, ChestroomController.UnusedChestroomKeys);
    }

    void OpenChestRoomWithKeys(int keyCount)
    {
        for (var i = 0; i < keyCount; i++)
            Keys.ComputeKeyCollected(currentLevel: 10);
        ServiceController.Get<HomeController>().Open();
        Ui!.OpenPopup<SettingsPopupViewV2>()!.Close();
        RunFrames(2 * Second);
        Assert.IsType<ChestroomScreenView>(Ui.CurrentScreen);
    }

    void SpendTicketOnKeys()
    {
        RunFrames(4 * Second);
        Tap("MoreKeys");
        RunFrames(Second);
    }
}
