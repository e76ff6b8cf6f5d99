using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Shop;
using Tolva2.Ui;

namespace Tolva2.Tests.Shop;

public sealed class ShopScreenTests : ShopTest
{
    public ShopScreenTests() => Open<ShopScreenView>();

    static IAPStoreConfig Config => FeatureManager.Configuration.IAPStore.Config;

    [Fact]
    public void A_gem_pack_returns_to_the_shop_only_after_its_cooldown_even_if_the_clock_is_set_back()
    {
        var rest = Config.GemsRestInMinutes[0] / 60.0;
        ClickAndWait("Gems1");
        var gems = Gems;
        Assert.NotEqual(0, gems);
        ClickAndWait("Gems1");
        Assert.Equal(gems, Gems);
        Assert.True(IsAvailable("Gems2"));

        RestartProgram();
        Start();
        Open<ShopScreenView>();
        Assert.False(IsAvailable("Gems1"));
        PassTime(-1000);
        Open();
        Assert.False(IsAvailable("Gems1"));
        PassTime(rest - 0.1);
        Assert.False(IsAvailable("Gems1"));
        PassTime(0.2);
        Assert.True(IsAvailable("Gems1"));
        ClickAndWait("Gems1");
        Assert.Equal(2 * gems, Gems);

        void Open()
        {
            Ui!.OpenScreenSync<Tolva2.Screens.HomeScreenView>();
            RunFrames(40);
            Open<ShopScreenView>();
        }
    }

    [Fact]
    public void Coin_packs_can_be_bought_repeatedly_as_long_as_the_player_has_enough_gems()
    {
        var (price, holds) = (
            GetQuantity(Config.ConvertSinks[0]),
            GetQuantity(Config.ConvertTaps[0])
        );
        CurrenciesController.SetCurrency(Currency.GE, 2 * price + 1);

        ClickAndWait("Coins1", clicks: 2);
        Assert.Equal((price + 1, holds), (Gems, Coins));
        ClickAndWait("Coins1");
        ClickAndWait("Coins1");

        Assert.Equal((1, 2 * holds), (Gems, Coins));
    }

    [Fact]
    public void The_button_of_a_coin_pack_is_pale_until_the_player_has_enough_gems()
    {
        var button = Assert.IsType<RaisedButton>(UserInterface.Find("Coins1"));
        var price = GetQuantity(Config.ConvertSinks[0]);

        CurrenciesController.SetCurrency(Currency.GE, price - 1);
        Assert.True(button.IsTooExpensive);
        CurrenciesController.SetCurrency(Currency.GE, price);

        Assert.False(button.IsTooExpensive);
    }

    [Fact]
    public void Closing_the_game_while_waiting_for_a_gem_pack_gives_no_gems()
    {
        var pack = UserInterface.Find("Gems1")!;
        ScrollView.FindContaining(pack)!.CentreOn(pack, 0);
        RunFrames(2);
        Tap("Gems1");
        RunFrames(Second);
        Assert.NotNull(UserInterface.Find("LeaveBreak"));

        RestartProgram();

        Assert.Equal(0, Gems);
    }

    [Fact]
    public void The_shop_stays_where_the_player_left_it_when_it_opens_again()
    {
        var view = ScrollView.FindContaining(UserInterface.Find("Coins1")!)!;
        ServiceController.Get<ShopNavigationController>().Open(Currency.CO);
        RunFrames(Second);
        var offset = view.Offset.Y;
        Assert.NotEqual(0, offset);

        Ui!.OpenScreenSync<Tolva2.Screens.HomeScreenView>();
        RunFrames(Second);
        Open<ShopScreenView>();

        Assert.Equal(offset, view.Offset.Y);
    }

    [Fact]
    public void Free_gems_in_the_shop_can_be_taken_again_after_two_hours()
    {
        ClickAndWait("FreeGems");
        var gems = Gems;
        Assert.NotEqual(0, gems);
        ClickAndWait("FreeGems");
        Assert.Equal(gems, Gems);

        PassTime(Config.FreeGemsCooldownInMinutes / 60.0);
        ClickAndWait("FreeGems");
        Assert.Equal(2 * gems, Gems);
    }

    [Fact]
    public void Players_without_tickets_are_given_their_first_ones_after_14_matches()
    {
        var gifts = ServiceController.Get<SkipitsIntroController>();
        AnalyticsHelper.SetGameCount(13);
        Assert.False(gifts.CheckAndShow());
        AnalyticsHelper.SetGameCount(14);
        CurrenciesController.SetCurrency(Currency.SK, 1);
        Assert.False(gifts.CheckAndShow());
        CurrenciesController.SetCurrency(Currency.SK, 0);

        Assert.True(gifts.CheckAndShow());
        RunFrames(40);
        Tap("Collect");
        Tap("Collect");
        var tickets = CurrenciesController.GetCurrency(Currency.SK);
        Assert.Equal(
            GetQuantity(FeatureManager.Configuration.SkipItsConfig.Config.IntroTap),
            tickets
        );
        RunFrames(200);
        Assert.Null(Ui!.CurrentPopup);

        CurrenciesController.SetCurrency(Currency.SK, 0);
        Assert.False(gifts.CheckAndShow());
    }

    static long GetQuantity(string tapId) =>
        ServiceController.Get<EconomyController>().GetTap(tapId).Quantity;
}
