using Tolva2.Boot;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Chests;

public sealed class ChestTests : GameTest
{
    static readonly CurrencyAmount Gems = new(Currency.CHEST, (int)ChestType.Gems);

    readonly List<string> _calledBack = [];
    ChestsController _chests = null!;
    UIController _ui = null!;

    public ChestTests() => Start();

    static (long Coins, long Gems) Balances =>
        (
            CurrenciesController.GetCurrency(Currency.CO),
            CurrenciesController.GetCurrency(Currency.GE)
        );

    [Fact]
    public void A_chest_won_while_another_one_is_open_opens_after_that_one_is_closed()
    {
        _chests.Open(Gems, "test", () => _calledBack.Add("first"));
        _chests.Open(Gems, "test", () => _calledBack.Add("second"));
        Assert.Empty(_calledBack);

        ClaimAndCloseChest();
        Assert.Equal(["first"], _calledBack);
        Assert.True(_chests.IsOpen);

        ClaimAndCloseChest();
        Assert.Equal(["first", "second"], _calledBack);
        Assert.False(_chests.IsOpen);
        Assert.Null(_ui.CurrentPopup);
    }

    [Fact]
    public void An_unclaimed_chest_opens_again_after_a_restart_and_gives_its_prizes_only_once()
    {
        _chests.Open(Gems, "test");
        _chests.Open(Gems, "test");
        Assert.Equal((0, 0), Balances);
        ClaimAndCloseChest();
        var one = Balances;
        Assert.True(one.Coins > 0 && one.Gems > 0);

        Restart();
        Assert.True(_chests.CheckAndShow());
        _chests.Claim();
        _chests.Claim();
        Restart();

        Assert.False(_chests.CheckAndShow());
        Assert.True(Balances.Coins > one.Coins && Balances.Gems <= 3 * one.Gems);
    }

    [Theory]
    [InlineData("common", ChestType.Coins)]
    [InlineData("epicNew", ChestType.Gems)]
    [InlineData("legendary", ChestType.Skin)]
    public void A_saved_chest_of_cards_opens_as_a_coin_or_gem_or_skin_chest_if_characters_are_switched_off(
        string savedType,
        ChestType shownType
    )
    {
        TolvaStorage.SetString(
            "ChestsPending",
            $$"""[{"Id":7,"Type":"{{savedType}}","Coins":0,"Gems":0,"Skin":"","State":0}]"""
        );
        Restart();

        _chests.CheckAndShow();

        Assert.Equal(shownType, _chests.CurrentPrize!.Chest);
        ClaimAndCloseChest();
        Assert.True(Balances.Coins > 0);
        Assert.False(_chests.CheckAndShow());
    }

    [Fact]
    public void A_chest_that_holds_only_a_skin_keeps_that_skin_however_often_it_is_shown()
    {
        FeatureManager.Configuration.Chests.Config.Chest03Taps = ["skin_special"];
        var skin = _chests.PreSave(ChestType.Skin).Skin;

        for (var i = 0; i < 5; i++)
        {
            _chests.CheckAndShow();
            Assert.Equal(skin, _chests.CurrentPrize!.Skin);
            _ui.Clear();
            RunFrames(2);
        }

        foreach (var other in ServiceController.Get<SkinController>().GetAllShopSkins())
            other.SetLocked(false);
        _chests.CheckAndShow();
        Assert.NotEqual(0, _chests.CurrentPrize!.Gems);
    }

    [Fact]
    public void A_chest_that_is_already_open_or_claimed_is_not_shown_a_second_time()
    {
        var prize = _chests.PreSave(ChestType.Coins);
        _chests.CheckAndShow();
        _chests.Open(ChestType.Coins, "test", () => _calledBack.Add("done"), prize);
        ClaimAndCloseChest();
        Assert.Equal(["done"], _calledBack);
        Assert.False(_chests.IsOpen);

        _chests.Open(ChestType.Coins, "test", () => _calledBack.Add("late"), prize);
        Assert.Equal(["done", "late"], _calledBack);
        Assert.False(_chests.IsOpen);
    }

    [Fact]
    public void A_chest_closed_without_a_claim_gives_nothing_yet_and_can_be_opened_later()
    {
        _chests.Open(Gems, "test", () => _calledBack.Add("done"));

        _ui.Clear();
        RunFrames(2);

        Assert.Equal(["done"], _calledBack);
        Assert.Equal((0, 0), Balances);
        Assert.True(_chests.CheckAndShow());
    }

    [Fact]
    public void A_chest_never_announces_the_skin_of_an_earlier_chest_whose_popup_was_closed()
    {
        _chests.Open(ChestType.Skin, "test");
        _chests.Claim();
        _ui.Clear();
        RunFrames(2);

        _chests.Open(ChestType.Coins, "test");
        ClaimAndCloseChest();

        Assert.Null(_ui.CurrentPopup);
    }

    [Fact]
    public void A_chest_gives_another_skin_or_gems_if_the_player_already_owns_the_skin_inside()
    {
        var skins = ServiceController.Get<SkinController>();
        var prize = _chests.PreSave(ChestType.Skin);
        Unlock(skins.GetSkinById(prize.Skin));

        _chests.CheckAndShow();
        Assert.Equal(ChestType.Skin, _chests.CurrentPrize!.Chest);
        Assert.False(skins.IsSkinUnlocked(_chests.CurrentPrize.Skin));

        _ui.Clear();
        RunFrames(2);
        skins.GetShopSkinsByCategory(SkinShopCategories.Special).ForEach(Unlock);
        _chests.CheckAndShow();
        Assert.Equal(ChestType.Gems, _chests.CurrentPrize!.Chest);

        void Unlock(SkinModel skin) =>
            skins.UnlockSkinById(skin.Id, "test", ignoreNotification: true);
    }

    [Fact]
    public void Several_new_skins_are_shown_one_after_another_before_the_game_continues()
    {
        var notifications = ServiceController.Get<SkinNotificationController>();
        var skins = ServiceController.Get<SkinController>();
        notifications.NotifySkinUnlocked(skins.GetSkinById("FOX"), forceShowNotification: false);
        Assert.Null(_ui.CurrentPopup);

        notifications.ShowSkinUnlockedPopup(skins.GetSkinById("BEE"), () =>
            _calledBack.Add("seen")
        );
        notifications.ShowSkinUnlockedPopup(skins.GetSkinById("OWL"), () => _calledBack.Add("too"));
        foreach (var id in (string[])["BEE", "FOX", "OWL"])
        {
            Assert.Equal(id, skins.GetCurrentSkin().Id);
            Assert.Empty(_calledBack);
            // The first tap opens the box. The second one comes too soon, so it must not close the popup with the skin.
            _ui.CurrentPopup!.GoBack();
            RunFrames(2);
            _ui.CurrentPopup!.GoBack();
            RunFrames(20);
            _ui.CurrentPopup!.GoBack();
            RunFrames(2);
        }

        Assert.Equal(["seen", "too"], _calledBack);
        Assert.Null(_ui.CurrentPopup);
    }

    void ClaimAndCloseChest()
    {
        _chests.Claim();
        _chests.Close();
    }

    void Restart()
    {
        RestartProgram();
        Start();
    }

    void Start()
    {
        _chests = new();
        _ui = UserInterface
            .AddCanvas("Interface")
            .Object.Add(new UIController { Configuration = UIConfiguration.Views });
        StartServices(
            Tolva2.Core.ServiceControllerIds.SceneJourney,
            _ui,
            new PowersChestController(),
            new EconomyController(),
            new SkinController(),
            new AchievementManager(),
            new SkinNotificationController(),
            _chests
        );
    }
}
