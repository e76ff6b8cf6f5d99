using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Shop;

namespace Tolva2.Tests.Shop;

public sealed class ClassicShopTests : ShopTest
{
    public ClassicShopTests() => Open<ShopScreenView>();

    static IAPStoreConfig Config => FeatureManager.Configuration.IAPStore.Config;

    [Fact]
    public void A_pack_rests_after_it_was_taken_whatever_becomes_of_the_clock()
    {
        var rest = Config.GemsRestInMinutes[0] / 60.0;
        Take("Gems1");
        var gems = Gems;
        Assert.NotEqual(0, gems);
        Take("Gems1");
        Assert.Equal(gems, Gems);
        Assert.True(IsThere("Gems2"));

        RestartProgram();
        Start();
        Open<ShopScreenView>();
        Assert.False(IsThere("Gems1"));
        PassTime(-1000);
        Open();
        Assert.False(IsThere("Gems1"));
        PassTime(rest - 0.1);
        Assert.False(IsThere("Gems1"));
        PassTime(0.2);
        Assert.True(IsThere("Gems1"));
        Take("Gems1");
        Assert.Equal(2 * gems, Gems);

        void Open()
        {
            Ui!.OpenScreenSync<Tolva2.Screens.HomeScreenView>();
            RunFrames(40);
            Open<ShopScreenView>();
        }
    }

    [Fact]
    public void Coins_cost_gems_and_never_run_out()
    {
        var (price, holds) = (PriceOf(Config.ConvertSinks[0]), PriceOf(Config.ConvertTaps[0]));
        CurrenciesController.SetCurrency(Currency.GE, 2 * price + 1);

        Take("Coins1", clicks: 2);
        Assert.Equal((price + 1, holds), (Gems, Coins));
        Take("Coins1");
        Take("Coins1");

        Assert.Equal((1, 2 * holds), (Gems, Coins));
    }

    [Fact]
    public void A_game_that_is_closed_in_a_break_gives_nothing_and_ends_in_peace()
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
    public void Gifts_come_back()
    {
        Take("FreeGems");
        var gems = Gems;
        Assert.NotEqual(0, gems);
        Take("FreeGems");
        Assert.Equal(gems, Gems);

        PassTime(Config.FreeGemsCooldownInMinutes / 60.0);
        Take("FreeGems");
        Assert.Equal(2 * gems, Gems);
    }

    [Fact]
    public void Tickets_are_given_once_to_those_who_know_breaks_and_have_none()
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
        Assert.Equal(PriceOf(FeatureManager.Configuration.SkipItsConfig.Config.IntroTap), tickets);
        RunFrames(200);
        Assert.Null(Ui!.CurrentPopup);

        CurrenciesController.SetCurrency(Currency.SK, 0);
        Assert.False(gifts.CheckAndShow());
    }

    static long PriceOf(string id) =>
        ServiceController.Get<EconomyController>().GetTap(id).Quantity;
}
