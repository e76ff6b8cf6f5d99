using Tolva2.ArenaItems;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;
using Tolva2.Ui;

namespace Tolva2.Tests.Economy;

public sealed class CurrencyPackTests : FullGameTest
{
    static ShopController Shop => ServiceController.Get<ShopController>();

    static NotEnoughPopUpController NotEnoughPopup =>
        ServiceController.Get<NotEnoughPopUpController>();

    [Fact]
    public void Players_short_of_coins_are_offered_the_two_smallest_packs_that_suffice_or_the_largest()
    {
        var packs = Shop.GetProductIdsOnSale(Currency.CO);
        var holds = packs.Select(Shop.GetCoinsReward).ToList();

        Assert.Equal(packs.Take(2), Shop.GetProductIdsByQuantity(Currency.CO, 1, 2));
        Assert.Equal([packs[^1]], Shop.GetProductIdsByQuantity(Currency.CO, holds.Max(), 2));
        Assert.Equal([packs[^1]], Shop.GetProductIdsByQuantity(Currency.CO, holds.Max() + 1, 2));
    }

    [Fact]
    public void A_player_with_too_few_gems_for_a_coin_pack_is_offered_gems_and_then_the_coins_again()
    {
        var isDone = false;
        NotEnoughPopup.Show(Currency.CO, 1, Placement.upgrade, () => isDone = true);
        var pack = Shop.GetProductIdsOnSale(Currency.CO)[0];
        RunFrames(60);

        Tap("FirstPack"); // the player cannot pay for the coins, so this opens the offer of gems
        RunFrames(60);
        Tap("FirstPack");
        RunFrames(500); // waits for the gems, which are free after a few seconds
        Assert.True(CurrenciesController.GetCurrency(Currency.GE) >= Shop.GetGemsCost(pack));
        Assert.False(isDone);

        Tap("FirstPack");
        RunFrames(150);
        Assert.Equal(Shop.GetCoinsReward(pack), CurrenciesController.GetCurrency(Currency.CO));
        Assert.True(isDone);
        Assert.Null(UserInterface.Find("FirstPack"));
    }

    [Fact]
    public void A_gem_pack_is_given_only_once_even_if_it_is_clicked_repeatedly()
    {
        var closings = 0;
        NotEnoughPopup.Show(Currency.GE, 1, Placement.gem_revive, () => closings++);
        var pack = Shop.GetProductIdsOnSale(Currency.GE)[0];
        var holds = Shop.GetCurrencyQuantityFromProductId(Currency.GE, pack);
        RunFrames(60);
        var place = UserInterface.Find("FirstPack")!.CanvasCentre;

        for (var i = 0; i < 600; i++)
        {
            Input.FeedPointer(place, isDown: i % 4 < 2);
            RunFrames();
        }

        Assert.Equal(holds, CurrenciesController.GetCurrency(Currency.GE));
        Assert.Equal(1, closings);
    }

    [Fact]
    public void A_player_who_cancels_the_wait_for_a_gem_pack_gets_no_gems_but_can_start_waiting_again()
    {
        NotEnoughPopup.Show(Currency.GE, 1, Placement.gem_revive);
        RunFrames(60);

        Tap("FirstPack");
        RunFrames(60);
        PressEscape();
        RunFrames(60);

        Assert.Equal(0, CurrenciesController.GetCurrency(Currency.GE));
        Tap("FirstPack");
        RunFrames(400);
        Assert.NotEqual(0, CurrenciesController.GetCurrency(Currency.GE));
    }

    [Fact]
    public void A_ticket_pack_costs_a_few_seconds_of_waiting_and_no_ticket()
    {
        CurrenciesController.SetCurrency(Currency.SK, 1);
        var pack = Shop.GetProductIdsOnSale(Currency.SK)[0];
        var holds = Shop.GetCurrencyQuantityFromProductId(Currency.SK, pack);

        Shop.Purchase(pack, new(Placement.store_purchase, default));
        Assert.Equal(1, CurrenciesController.GetCurrency(Currency.SK));
        RunFrames(400);

        Assert.Equal(1 + holds, CurrenciesController.GetCurrency(Currency.SK));
    }

    [Fact]
    public void Declining_the_offer_of_gems_for_a_coin_pack_leads_back_to_the_offer_of_coin_packs()
    {
        var isDone = false;
        NotEnoughPopup.Show(Currency.CO, 1, Placement.upgrade, () => isDone = true);
        RunFrames(60);
        Tap("FirstPack");
        RunFrames(60);

        Tap("NoThanks");
        RunFrames(60);
        Assert.False(isDone);

        Tap("NoThanks");
        Assert.True(isDone);
    }

    [Fact]
    public void A_player_with_too_few_coins_for_an_upgrade_is_offered_coin_packs()
    {
        Ui!.OpenScreenSync<PowerupsScreenView>();
        RunFrames(40);

        Scenes
            .FindComponents<Button>()
            .First(button => button.Object.Name.StartsWith("Upgrade"))
            .PerformClick();
        RunFrames(60);

        Assert.True(UserInterface.IsReachableByPointer(UserInterface.Find("FirstPack")!));
    }

    [Fact]
    public void Coins_taken_for_the_upgrade_of_one_power_up_make_the_other_upgrades_affordable_too()
    {
        CurrenciesController.SetCurrency(Currency.GE, 1000);
        foreach (var powerUp in PowerUps.All)
            powerUp.CurrentUpgradeTier = 3;
        Ui!.OpenScreenSync<PowerupsScreenView>();
        RunFrames(40);
        var unaffordable = GetUnaffordableUpgrades();
        Assert.True(unaffordable.Length > 1);

        unaffordable[0].PerformClick();
        RunFrames(60);
        Tap("SecondPack");
        RunFrames(150);

        Assert.Empty(GetUnaffordableUpgrades());

        static RaisedButton[] GetUnaffordableUpgrades() =>
            [
                .. Scenes
                    .FindComponents<RaisedButton>()
                    .Where(button => button.Name.StartsWith("Upgrade") && button.IsTooExpensive),
            ];
    }

    [Fact]
    public void The_callback_of_an_offer_of_missing_currency_runs_even_if_its_popup_cannot_open()
    {
        var isDone = false;

        NotEnoughPopup.Show(Currency.SK, 1, Placement.upgrade, () => isDone = true);

        ExpectError("Currency not supported : SK");
        Assert.True(isDone);
    }

    [Fact]
    public void The_coin_counter_ends_at_the_true_balance_after_overlapping_gains_and_a_purchase()
    {
        var flight = CurrencyHudOptions.BurstParticles(new Vector3(0, -3, 0));
        CurrenciesController.AddCurrency(Currency.CO, 100, Placement.gameplay, hudOptions: flight);
        RunFrames(20);
        CurrenciesController.AddCurrency(Currency.CO, 50, Placement.gameplay, hudOptions: flight);
        CurrenciesController.SpendCurrency(Currency.CO, 30, Placement.upgrade);
        RunFrames(200);

        Assert.Equal(120, CurrenciesController.GetCurrency(Currency.CO));
        Assert.Equal("120", Coins.Label.Text);

        CurrenciesController.AddCurrency(Currency.CO, 12_400, Placement.gameplay);
        Assert.Equal("12.52K", Coins.Label.Text);
    }

    [Fact]
    public void The_coin_counter_starts_at_the_old_balance_when_several_gains_fly_in_at_once()
    {
        var header = ServiceController.Get<HeaderView>();
        CurrenciesController.SetCurrency(Currency.CO, 10);
        int[] gains = [100, 50];
        foreach (var gain in gains)
            CurrenciesController.AddCurrency(Currency.CO, gain, Placement.gameplay);

        foreach (var gain in gains)
            header.AnimateGain(new(Currency.CO, gain), new(0, -3, 0));
        Assert.Equal("10", Coins.Label.Text);

        RunFrames(200);
        Assert.Equal("160", Coins.Label.Text);
    }

    static Counter Coins => (Counter)UserInterface.Find("CO")!;
}
