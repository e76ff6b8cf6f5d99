using Tolva2.Calendar;
using Tolva2.Economy;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Shop;
using Tolva2.Skins;
using Tolva2.XPRoad;

namespace Tolva2.Tests.Shop;

public sealed class SpecialOfferTests : ShopTest
{
    static bool IsDynamic => Config.IsEnabled;

    static AbstractSpecialOfferController Offers =>
        IsDynamic
            ? ServiceController.Get<DynamicSpecialOfferController>()
            : ServiceController.Get<SpecialOfferController>();

    static int Minutes =>
        IsDynamic ? Config.Duration : FeatureManager.Configuration.SpecialOffer.Config.Duration;

    static DynamicSpecialOfferConfig Config =>
        FeatureManager.Configuration.DynamicSpecialOffer.Config;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_offer_comes_after_a_match_now_and_then_and_goes_by_itself(bool isDynamic)
    {
        Config.IsEnabled = isDynamic;
        Assert.Equal((false, false), (IsShownAfter(7), IsShownAfter(100)));
        EventBus.FireGameStartedAllModes(GameMode.Default);
        Assert.Equal((false, true), (IsShownAfter(7), IsShownAfter(8)));
        Assert.False(IsShownAfter(9));
        Assert.True(Offers.IsOfferActive);

        // The next one is due so many matches after the player saw this one go.
        PassTime(Minutes / 60.0);
        RunFrames(2 * Second);
        Assert.False(Offers.IsOfferActive);
        Assert.Equal((false, true), (IsShownAfter(30), IsShownAfter(31)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void All_of_it_belongs_to_the_player_before_anything_is_seen_and_once(bool isDynamic)
    {
        Config.IsEnabled = isDynamic;
        EventBus.FireGameStartedAllModes(GameMode.Default);
        CurrenciesController.SetCurrency(Currency.SK, 5);
        AnalyticsHelper.SetGameCount(8);
        Assert.True(Offers.CheckAndShow());
        RunFrames(40);
        var offer = Offers.Data!;

        Tap("Free");
        Tap("Free");

        Assert.Equal(4, CurrenciesController.GetCurrency(Currency.SK));
        Assert.Equal(offer.Content, [new(Currency.CO, (int)Coins), new(Currency.GE, (int)Gems)]);
        RestartProgram();
        Start();
        Config.IsEnabled = isDynamic;
        Assert.True(ServiceController.Get<SkinController>().IsSkinUnlocked(offer.Skin!.Id));
        EventBus.FireGameStartedAllModes(GameMode.Default);
        Assert.False(IsShownAfter(29));
        Assert.True(IsShownAfter(30));
        Assert.NotEqual(offer.Skin.Id, Offers.Data!.Skin!.Id);
    }

    [Fact]
    public void The_button_of_an_offer_is_at_home_also_when_nobody_makes_offers()
    {
        EventBus.FireGameStartedAllModes(GameMode.Default);
        Assert.True(IsShownAfter(8));
        RestartProgram();
        Start();
        var button = ServiceController
            .Get<EventButtonsGroupController>()
            .GetEventButton(EventId.DynamicSpecialOffer);
        button.Disable();

        // Who was there has seen enough until the next match.
        Ui!.OpenScreenSync<XPRoadScreenView>();
        RunFrames(Second);
        ServiceController.Get<HomeController>().Open();
        RunFrames(Second);

        Assert.True(button.IsInitialized);
    }

    [Fact]
    public void Whoever_has_everything_is_offered_the_rest()
    {
        foreach (var id in Config.Skins)
            ServiceController.Get<SkinController>().GetSkinById(id).SetLocked(false);
        EventBus.FireGameStartedAllModes(GameMode.Default);

        Assert.True(IsShownAfter(8));

        Assert.Null(Offers.Data!.Skin);
    }

    /// <summary>The player looks at it and leaves.</summary>
    bool IsShownAfter(int games)
    {
        AnalyticsHelper.SetGameCount(games);
        var isShown = Offers.CheckAndShow();
        RunFrames(60);
        Ui!.CurrentPopup?.GoBack();
        RunFrames(60);
        return isShown;
    }
}
