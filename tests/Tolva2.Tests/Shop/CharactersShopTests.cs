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

    static int AllCards => Characters.GetAllCharacters().Sum(character => character.CardCount);

    [Fact]
    public void Whoever_knows_no_character_yet_finds_coins_in_the_place_of_cards()
    {
        Open<CharactersShopScreenView>();

        Take("FreeCards");

        Assert.NotEqual(0, Coins);
        Assert.Null(UserInterface.Find("Cards1"));
        Assert.Null(UserInterface.Find("CommonChest"));
    }

    [Fact]
    public void Free_cards_wait_for_a_day_also_over_a_restart()
    {
        Unlock("cubby", "sandy");
        Open<CharactersShopScreenView>();
        var offered = Deals.GetOrPickFreeDeal()!;
        RestartProgram();
        Start();
        Assert.Equal(offered, Deals.GetOrPickFreeDeal());

        Open<CharactersShopScreenView>();
        Take("FreeCards");
        Take("FreeCards");
        Assert.Equal(offered.CardsCount, offered.Character!.CardCount);

        PassTime(24.1);
        Take("FreeCards");
        Assert.Equal(2 * offered.CardsCount, AllCards);
    }

    [Fact]
    public void Cards_of_the_day_are_sold_once_and_others_come_tomorrow()
    {
        Unlock("cubby", "sandy");
        CurrenciesController.SetCurrency(Currency.GE, 1000);
        Open<CharactersShopScreenView>();
        var first = Deals.GetOrPickCardOffers()[0];

        Take("Cards1");
        Take("Cards1");
        Assert.Equal(1000 - first.GemsCost, Gems);
        Assert.Equal(first.CardsCount, first.Character!.CardCount);

        // Somebody found today joins them, and what was bought stays bought.
        Unlock("shello");
        Assert.Equal(
            ["cubby_char", "sandy_char", "shello_char"],
            Deals.GetOrPickCardOffers().Select(offer => offer.CharacterId).Order()
        );
        Assert.Equal([true, false, false], Enumerable.Range(0, 3).Select(Deals.IsOfferRedeemed));
        Reopen();
        Take("Cards3");

        PassTime(24);
        Assert.Equal(3, Deals.GetOrPickCardOffers().Count);
        Assert.DoesNotContain(true, Enumerable.Range(0, 3).Select(Deals.IsOfferRedeemed));
    }

    [Fact]
    public void Nobody_is_sold_cards_for_a_character_that_needs_none()
    {
        Unlock("cubby", "sandy", "paws", "spike");
        var first = Deals.GetOrPickCardOffers()[0];

        // All levels can be paid with these, though none was yet.
        Characters.AddCharacterCardCount(first.Character!, first.Character!.CardsUntilMaxLevel);

        Assert.DoesNotContain(first, Deals.GetOrPickCardOffers());
        Assert.Equal(3, Deals.GetOrPickCardOffers().DistinctBy(offer => offer.CharacterId).Count());
    }

    [Fact]
    public void What_is_of_no_use_any_more_is_hidden_and_purchases_keep_their_places()
    {
        Unlock("cubby", "sandy");
        CurrenciesController.SetCurrency(Currency.GE, 1000);
        Open<CharactersShopScreenView>();
        Take("Cards2");

        Deals.GetOrPickCardOffers()[0].Character!.AddLevels(99);
        Reopen();
        Assert.Null(UserInterface.Find("Cards1"));
        Assert.NotNull(UserInterface.Find("Cards2"));
        Assert.Equal((false, true), (Deals.IsOfferRedeemed(0), Deals.IsOfferRedeemed(1)));

        foreach (var character in Characters.GetAllCharacters())
            character.AddLevels(99);
        Reopen();
        Assert.Null(UserInterface.Find("Cards2"));
        Assert.Null(UserInterface.Find("CommonChest"));
    }

    [Fact]
    public void The_tab_calls_until_the_gift_was_taken_and_again_once_there_is_another()
    {
        AnalyticsHelper.SetGameCount(20);
        Reopen();
        Assert.True(IsCalling());

        Take("FreeCards");
        Ui!.OpenScreenSync<PowerupsScreenView>();

        Assert.False(IsCalling());
        // The window was out of sight meanwhile.
        PassTime(hours: 24);
        RunUntil(IsCalling);

        static bool IsCalling() =>
            ServiceController
                .Get<NavBarController>()
                .Tabs.Single(tab => tab.Set.ScreenType == typeof(CharactersShopScreenView))
                .Badge.HasNotification;
    }

    [Fact]
    public void A_chest_is_paid_and_opened()
    {
        Unlock("cubby");
        CurrenciesController.SetCurrency(Currency.GE, 12);
        Open<CharactersShopScreenView>();

        Take("RareChest");

        Assert.Equal(0, Gems);
        Assert.Equal(ChestType.Rare, ServiceController.Get<ChestsController>().CurrentPrize!.Chest);
    }

    [Fact]
    public void An_offer_keeps_its_character_and_the_next_one_brings_another()
    {
        Unlock("sandy", "squiddo", "paws");
        Assert.Equal(["bunbun_char", "hornix_char"], [Offered(after: 8), Offered(after: 30)]);

        Unlock("bunbun");
        RestartProgram();
        Start();

        Assert.Equal("hornix_char", Offers.Data?.Character?.Id);
        Assert.Equal(["spike_char", "hornix_char"], [Offered(after: 52), Offered(after: 74)]);
    }

    /// <summary>The player comes home after so many matches, when the last offer is over.</summary>
    string? Offered(int after)
    {
        PassTime(1);
        EventBus.FireGameStartedAllModes(GameMode.Default);
        AnalyticsHelper.SetGameCount(after);
        Assert.True(Offers.CheckAndShow());
        return Offers.Data?.Character?.Id;
    }

    void Reopen()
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
