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

    static int OfferMinutes =>
        IsDynamic ? Config.Duration : FeatureManager.Configuration.SpecialOffer.Config.Duration;

    static DynamicSpecialOfferConfig Config =>
        FeatureManager.Configuration.DynamicSpecialOffer.Config;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_special_offer_appears_after_8_matches_and_again_22_matches_after_it_has_ended(
        bool isDynamic
    )
    {
        Config.IsEnabled = isDynamic;
        Assert.Equal((false, false), (TryShowOfferAfter(7), TryShowOfferAfter(100)));
        EventBus.FireGameStartedAllModes(GameMode.Default);
        Assert.Equal((false, true), (TryShowOfferAfter(7), TryShowOfferAfter(8)));
        Assert.False(TryShowOfferAfter(9));
        Assert.True(Offers.IsOfferActive);

        // The next offer appears 22 matches after the player has seen this one end.
        PassTime(OfferMinutes / 60.0);
        RunFrames(2 * Second);
        Assert.False(Offers.IsOfferActive);
        Assert.Equal((false, true), (TryShowOfferAfter(30), TryShowOfferAfter(31)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Everything_in_a_special_offer_is_given_once_and_before_its_animation_is_shown(
        bool isDynamic
    )
    {
        Config.IsEnabled = isDynamic;
        EventBus.FireGameStartedAllModes(GameMode.Default);
        CurrenciesController.SetCurrency(Currency.SK, 5);
        AnalyticsHelper.SetGameCount(8);
        Assert.True(Offers.CheckAndShow());
        RunFrames(40);
        var offer = Offers.Data!;

        Tap("BuyOffer");
        Tap("BuyOffer");

        Assert.Equal(4, CurrenciesController.GetCurrency(Currency.SK));
        Assert.Equal(offer.Content, [new(Currency.CO, (int)Coins), new(Currency.GE, (int)Gems)]);
        RestartProgram();
        Start();
        Config.IsEnabled = isDynamic;
        Assert.True(ServiceController.Get<SkinController>().IsSkinUnlocked(offer.Skin!.Id));
        EventBus.FireGameStartedAllModes(GameMode.Default);
        Assert.False(TryShowOfferAfter(29));
        Assert.True(TryShowOfferAfter(30));
        Assert.NotEqual(offer.Skin.Id, Offers.Data!.Skin!.Id);
    }

    [Fact]
    public void The_button_of_a_running_special_offer_reappears_whenever_the_home_screen_opens()
    {
        EventBus.FireGameStartedAllModes(GameMode.Default);
        Assert.True(TryShowOfferAfter(8));
        RestartProgram();
        Start();
        var button = ServiceController
            .Get<EventButtonsGroupController>()
            .GetEventButton(EventId.DynamicSpecialOffer);
        button.Disable();

        // Visiting another screen must not hide the button until the next match.
        Ui!.OpenScreenSync<XPRoadScreenView>();
        RunFrames(Second);
        ServiceController.Get<HomeController>().Open();
        RunFrames(Second);

        Assert.True(button.IsInitialized);
    }

    [Fact]
    public void A_special_offer_comes_without_a_skin_if_the_player_owns_all_skins_on_offer()
    {
        foreach (var id in Config.Skins)
            ServiceController.Get<SkinController>().GetSkinById(id).SetLocked(false);
        EventBus.FireGameStartedAllModes(GameMode.Default);

        Assert.True(TryShowOfferAfter(8));

        Assert.Null(Offers.Data!.Skin);
    }

    /// <summary>
    /// Opens the home screen after the given number of matches. Returns whether an offer has appeared, and closes it.
    /// </summary>
    bool TryShowOfferAfter(int matchCount)
    {
        AnalyticsHelper.SetGameCount(matchCount);
        var isShown = Offers.CheckAndShow();
        RunFrames(60);
        Ui!.CurrentPopup?.GoBack();
        RunFrames(60);
        return isShown;
    }
}
