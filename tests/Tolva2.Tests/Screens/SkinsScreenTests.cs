using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.Wardrobe;

namespace Tolva2.Tests.Screens;

public sealed class SkinsScreenTests : FullGameTest
{
    public SkinsScreenTests()
        : base(Path.Combine(AppContext.BaseDirectory, "with-powers.json")) { }

    static SkinModel CurrentSkin => ServiceController.Get<SkinController>().GetCurrentSkin();

    static NavBarSecondaryNotificationView Badge =>
        ServiceController
            .Get<NavBarController>()
            .Tabs.Single(tab => tab.Name == "Skins")
            .NewOrUpgradeBadge;

    static SkinModel Cube =>
        ServiceController.Get<SkinController>().GetSkinById(SkinController.CubeSkin);

    [Fact]
    public void In_a_tall_window_a_long_skin_name_and_its_check_mark_fit_beside_the_button_that_buys_a_skin()
    {
        var skins = ServiceController.Get<SkinController>();
        skins.SetCurrentSkin(skins.GetSkinById("STRAWBERRY"));

        Ui!.OpenScreenSync<SkinsScreenView>();
        RunFrames(Second);

        var checkMark = Ui.CurrentScreen!.Object.GetAll<Image>()
            .First(image =>
                image.Picture?.Name == Icons.CheckBadge.Name && image.ParentElement is Label
            );
        var buyButton = UserInterface.Find("BuySkin")!;
        Assert.InRange(checkMark.CanvasArea.Right, 0, buyButton.CanvasArea.X);
    }

    [Fact]
    public void A_skin_that_was_won_is_marked_as_new_until_the_player_has_opened_the_wardrobe_at_its_category()
    {
        Ui!.OpenScreenSync<SkinsScreenView>();
        RunFrames(Second);
        Ui.OpenScreenSync<HomeScreenView>();
        RunFrames(Second);
        Assert.False(Badge.HasNotification);

        ServiceController.Get<SkinController>().UnlockSkinById("BEE", "test");
        Assert.True(Badge is { HasNotification: true, IsMarkedAsNew: true });
        RestartProgram();
        Start();
        Assert.True(Badge is { HasNotification: true, IsMarkedAsNew: true });

        Ui!.OpenScreenSync<SkinsScreenView>();
        RunFrames(Second);
        Assert.False(Badge.HasNotification);
        Assert.NotNull(UserInterface.Find("BEE")!.Object.GetAll<PillLabel>().SingleOrDefault());
    }

    [Fact]
    public void A_button_leads_back_to_the_hero_that_a_bought_skin_has_replaced()
    {
        var hero = BuySkinWithHero();
        RunFrames(2 * Second);

        Assert.False(CurrentSkin.IsCharacterPowerSkin);
        Tap("BackToHero");
        Assert.Equal(hero, CharactersManager.SelectedHero);
        Assert.Null(UserInterface.Find("BackToHero"));
    }

    [Fact]
    public void A_bought_skin_does_not_replace_another_one_that_the_player_puts_on_right_after_the_purchase()
    {
        BuySkinWithHero();
        RunFrames(5);

        ServiceController.Get<SkinController>().SetCurrentSkin(Cube);
        RunFrames(Second);

        Assert.Equal(Cube, CurrentSkin);
    }

    /// <summary>Buys a skin while the player plays a hero, and closes the popup that reveals the skin.</summary>
    CharacterModel BuySkinWithHero()
    {
        var characters = ServiceController.Get<CharactersManager>();
        var hero = characters.GetCharacterById("cubby_char")!;
        characters.MarkPowersDiscovered();
        characters.SelectCharacter(hero);
        CurrenciesController.SetCurrency(Currency.CO, 1000);
        Ui!.OpenScreenSync<SkinsScreenView>();
        RunFrames(Second);
        Tap("BuySkin");
        RunUntil(() => Ui.CurrentPopup is SkinUnlockedPopupView);
        Assert.Equal(hero.Skin, CurrentSkin);
        RunFrames(5 * Second);
        Tap("NextSkin");
        return hero;
    }
}
