using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Chests;

public sealed class ChestTests : GameTest
{
    static readonly CurrencyAmount Gems = new(Currency.CHEST, (int)ChestType.Gems);

    readonly List<string> _notes = [];
    ChestsController _chests = null!;
    UIController _ui = null!;

    public ChestTests() => Start();

    static (long Coins, long Gems) Wallet =>
        (
            CurrenciesController.GetCurrency(Currency.CO),
            CurrenciesController.GetCurrency(Currency.GE)
        );

    [Fact]
    public void Chests_open_one_after_the_other_and_each_calls_back_once()
    {
        _chests.Open(Gems, "test", () => _notes.Add("first"));
        _chests.Open(Gems, "test", () => _notes.Add("second"));
        Assert.Empty(_notes);

        ClaimAndClose();
        Assert.Equal(["first"], _notes);
        Assert.True(_chests.IsOpen);

        ClaimAndClose();
        Assert.Equal(["first", "second"], _notes);
        Assert.False(_chests.IsOpen);
        Assert.Null(_ui.CurrentPopup);
    }

    [Fact]
    public void What_was_won_survives_a_restart_and_is_paid_once()
    {
        _chests.Open(Gems, "test");
        _chests.Open(Gems, "test");
        Assert.Equal((0, 0), Wallet);
        ClaimAndClose();
        var one = Wallet;
        Assert.True(one.Coins > 0 && one.Gems > 0);

        Restart();
        Assert.True(_chests.CheckAndShow());
        _chests.Claim();
        _chests.Claim();
        Restart();

        Assert.False(_chests.CheckAndShow());
        Assert.True(Wallet.Coins > one.Coins && Wallet.Gems <= 3 * one.Gems);
    }

    [Theory]
    [InlineData("common", ChestType.Coins)]
    [InlineData("epicNew", ChestType.Gems)]
    [InlineData("legendary", ChestType.Skin)]
    public void What_was_won_for_cards_is_worth_as_much_without_characters(
        string won,
        ChestType shown
    )
    {
        TolvaStorage.SetString(
            "ChestsPending",
            $$"""[{"Id":7,"Type":"{{won}}","Coins":0,"Gems":0,"Skin":"","State":0}]"""
        );
        Restart();

        _chests.CheckAndShow();

        Assert.Equal(shown, _chests.CurrentPrize!.Chest);
        ClaimAndClose();
        Assert.True(Wallet.Coins > 0);
        Assert.False(_chests.CheckAndShow());
    }

    [Fact]
    public void Without_coins_too_a_chest_holds_the_skin_that_was_drawn_for_it()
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
    public void A_chest_that_opens_later_is_not_shown_twice()
    {
        var prize = _chests.PreSave(ChestType.Coins);
        _chests.CheckAndShow();
        _chests.Open(ChestType.Coins, "test", () => _notes.Add("done"), prize);
        ClaimAndClose();
        Assert.Equal(["done"], _notes);
        Assert.False(_chests.IsOpen);

        _chests.Open(ChestType.Coins, "test", () => _notes.Add("late"), prize);
        Assert.Equal(["done", "late"], _notes);
        Assert.False(_chests.IsOpen);
    }

    [Fact]
    public void Another_popup_sends_the_chest_away_but_nobody_waits_for_it()
    {
        _chests.Open(Gems, "test", () => _notes.Add("done"));

        _ui.Clear();
        RunFrames(2);

        Assert.Equal(["done"], _notes);
        Assert.Equal((0, 0), Wallet);
        Assert.True(_chests.CheckAndShow());
    }

    [Fact]
    public void A_skin_that_the_player_got_elsewhere_is_replaced()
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
    public void New_skins_are_shown_one_after_the_other_and_nobody_waits_for_ever()
    {
        var notifications = ServiceController.Get<SkinNotificationController>();
        var skins = ServiceController.Get<SkinController>();
        notifications.NotifySkinUnlocked(skins.GetSkinById("FOX"), forceShowNotification: false);
        Assert.Null(_ui.CurrentPopup);

        notifications.ShowSkinUnlockedPopup(skins.GetSkinById("BEE"), () => _notes.Add("seen"));
        notifications.ShowSkinUnlockedPopup(skins.GetSkinById("OWL"), () => _notes.Add("too"));
        foreach (var id in (string[])["BEE", "FOX", "OWL"])
        {
            Assert.Equal(id, skins.GetCurrentSkin().Id);
            Assert.Empty(_notes);
            // A tap opens the box, and the next one follows too soon to be meant for the skin that came out
            _ui.CurrentPopup!.GoBack();
            RunFrames(2);
            _ui.CurrentPopup!.GoBack();
            RunFrames(20);
            _ui.CurrentPopup!.GoBack();
            RunFrames(2);
        }

        Assert.Equal(["seen", "too"], _notes);
        Assert.Null(_ui.CurrentPopup);
    }

    void ClaimAndClose()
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
        _ui = UserInterface.AddCanvas("Interface").Object.Add(new UIController());
        StartServices(
            Tolva2.Core.ServiceControllerIds.SceneJourney,
            _ui,
            new EconomyController(),
            new SkinController(),
            new SkinNotificationController(),
            _chests
        );
    }
}
