using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Shop;
using Tolva2.Ui;

namespace Tolva2.Tests.Shop;

public sealed class CharactersShopTests : ShopTest
{
    public CharactersShopTests()
        : base(Path.Combine(AppContext.BaseDirectory, "with-powers.json")) { }

    static CharactersManager Characters => ServiceController.Get<CharactersManager>();

    static CardsDealsController Deals => ServiceController.Get<CardsDealsController>();

    static DynamicSpecialOfferController Offers =>
        ServiceController.Get<DynamicSpecialOfferController>();

    static int TotalCardCount =>
        Characters.GetAllCharacters().Sum(character => character.CardCount);

    [Fact]
    public void The_shop_gives_away_coins_instead_of_cards_until_the_player_has_a_character()
    {
        Open<CharactersShopScreenView>();

        ClickAndWait("FreeCards");

        Assert.NotEqual(0, Coins);
        Assert.Null(UserInterface.Find("Cards1"));
        Assert.Null(UserInterface.Find("CommonChest"));
    }

    [Fact]
    public void Free_cards_in_the_shop_can_be_taken_once_in_24_hours()
    {
        Unlock("cubby", "sandy");
        Open<CharactersShopScreenView>();
        var offered = Deals.GetOrPickFreeCards()!;
        RestartProgram();
        Start();
        Assert.Equal(offered, Deals.GetOrPickFreeCards());

        Open<CharactersShopScreenView>();
        ClickAndWait("FreeCards");
        ClickAndWait("FreeCards");
        Assert.Equal(offered.CardsCount, offered.Character!.CardCount);

        PassTime(24.1);
        ClickAndWait("FreeCards");
        Assert.Equal(2 * offered.CardsCount, TotalCardCount);
    }

    [Fact]
    public void The_shop_sells_each_daily_card_offer_once_and_has_new_offers_the_next_day()
    {
        Unlock("cubby", "sandy");
        CurrenciesController.SetCurrency(Currency.GE, 1000);
        Open<CharactersShopScreenView>();
        var first = Deals.GetOrPickCardOffers()[0];

        ClickAndWait("Cards1");
        ClickAndWait("Cards1");
        Assert.Equal(1000 - first.GemsCost, Gems);
        Assert.Equal(first.CardsCount, first.Character!.CardCount);

        // A newly unlocked character gets an offer too. The offer that was already bought stays sold.
        Unlock("shello");
        Assert.Equal(
            ["cubby_char", "sandy_char", "shello_char"],
            Deals.GetOrPickCardOffers().Select(offer => offer.CharacterId).Order()
        );
        Assert.Equal([true, false, false], Enumerable.Range(0, 3).Select(Deals.IsOfferRedeemed));
        ReopenShop();
        ClickAndWait("Cards3");

        PassTime(24);
        Assert.Equal(3, Deals.GetOrPickCardOffers().Count);
        Assert.DoesNotContain(true, Enumerable.Range(0, 3).Select(Deals.IsOfferRedeemed));
    }

    [Fact]
    public void The_shop_never_sells_the_cards_of_a_new_day_before_the_player_has_seen_them()
    {
        Unlock("cubby", "sandy", "paws", "spike", "shello");
        CurrenciesController.SetCurrency(Currency.GE, 1000);
        Open<CharactersShopScreenView>();

        Clock.SetUtc(Clock.UtcNow.AddDays(1));
        ((Button)UserInterface.Find("Cards1")!).PerformClick();

        Assert.Equal(1000, Gems);
    }

    [Fact]
    public void The_shop_sells_no_cards_for_a_character_that_has_enough_for_all_levels()
    {
        Unlock("cubby", "sandy", "paws", "spike");
        var first = Deals.GetOrPickCardOffers()[0];

        // The character has the cards for all levels, but none of the upgrades was bought yet.
        Characters.AddCharacterCardCount(first.Character!, first.Character!.CardsUntilMaxLevel);

        Assert.DoesNotContain(first, Deals.GetOrPickCardOffers());
        Assert.Equal(3, Deals.GetOrPickCardOffers().DistinctBy(offer => offer.CharacterId).Count());
    }

    [Fact]
    public void The_card_offers_of_the_shop_become_wider_when_one_of_them_is_no_longer_needed()
    {
        Unlock("cubby", "sandy", "paws");
        CurrenciesController.SetCurrency(Currency.GE, 1000);
        Open<CharactersShopScreenView>();
        var bought = Deals.GetOrPickCardOffers()[0];
        var character = bought.Character!;
        Characters.AddCharacterCardCount(
            character,
            character.CardsUntilMaxLevel - bought.CardsCount
        );
        var width = UserInterface.Find("Cards2")!.Width;

        ClickAndWait("Cards1");

        Assert.Null(UserInterface.Find("Cards1"));
        Assert.InRange(UserInterface.Find("Cards2")!.Width, 1.4f * width, 1.6f * width);
    }

    [Fact]
    public void The_shop_hides_cards_and_chests_that_the_player_no_longer_needs()
    {
        Unlock("cubby", "sandy");
        CurrenciesController.SetCurrency(Currency.GE, 1000);
        Open<CharactersShopScreenView>();
        ClickAndWait("Cards2");

        Deals.GetOrPickCardOffers()[0].Character!.AddLevels(99);
        ReopenShop();
        Assert.Null(UserInterface.Find("Cards1"));
        Assert.NotNull(UserInterface.Find("Cards2"));
        Assert.Equal((false, true), (Deals.IsOfferRedeemed(0), Deals.IsOfferRedeemed(1)));

        foreach (var character in Characters.GetAllCharacters())
            character.AddLevels(99);
        ReopenShop();
        Assert.Null(UserInterface.Find("Cards2"));
        Assert.Null(UserInterface.Find("CommonChest"));
    }

    [Fact]
    public void The_shop_tab_shows_a_badge_whenever_a_free_gift_can_be_taken()
    {
        AnalyticsHelper.SetGameCount(20);
        ReopenShop();
        Assert.True(HasBadge());

        ClickAndWait("FreeCards");
        Ui!.OpenScreenSync<PowerupsScreenView>();

        Assert.False(HasBadge());
        // A whole day passes at once, as if the window was hidden.
        PassTime(hours: 24);
        RunUntil(HasBadge);

        static bool HasBadge() =>
            ServiceController
                .Get<NavBarController>()
                .Tabs.Single(tab => tab.Set.ScreenType == typeof(CharactersShopScreenView))
                .Badge.HasNotification;
    }

    [Fact]
    public void A_rare_chest_bought_in_the_shop_costs_12_gems_and_opens_at_once()
    {
        Unlock("cubby");
        CurrenciesController.SetCurrency(Currency.GE, 12);
        Open<CharactersShopScreenView>();

        ClickAndWait("RareChest");

        Assert.Equal(0, Gems);
        Assert.Equal(ChestType.Rare, ServiceController.Get<ChestsController>().CurrentPrize!.Chest);
    }

    [Fact]
    public void A_special_offer_keeps_its_character_after_a_restart_and_the_next_offer_has_another()
    {
        Unlock("sandy", "squiddo", "paws");
        Assert.Equal(
            ["bunbun_char", "hornix_char"],
            [ShowOfferAfter(matchCount: 8), ShowOfferAfter(matchCount: 30)]
        );

        Unlock("bunbun");
        RestartProgram();
        Start();

        Assert.Equal("hornix_char", Offers.Data?.Character?.Id);
        Assert.Equal(
            ["spike_char", "hornix_char"],
            [ShowOfferAfter(matchCount: 52), ShowOfferAfter(matchCount: 74)]
        );
    }

    /// <summary>
    /// Waits until the last offer has ended, and opens the home screen after the given number of matches. Returns the ID of the
    /// character on offer.
    /// </summary>
    string? ShowOfferAfter(int matchCount)
    {
        PassTime(1);
        EventBus.FireGameStartedAllModes(GameMode.Default);
        AnalyticsHelper.SetGameCount(matchCount);
        Assert.True(Offers.CheckAndShow());
        return Offers.Data?.Character?.Id;
    }

    void ReopenShop()
    {
        Ui!.OpenScreenSync<HomeScreenView>();
        RunFrames(40);
        Open<CharactersShopScreenView>();
    }

    static void Unlock(params string[] names)
    {
        foreach (var name in names)
            Characters.GetCharacterById($"{name}_char")!.AddLevels(1);
        Characters.MarkPowersDiscovered();
    }
}
