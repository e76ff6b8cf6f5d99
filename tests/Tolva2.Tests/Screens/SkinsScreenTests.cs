using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.Wardrobe;

namespace Tolva2.Tests.Screens;

public sealed class SkinsScreenTests : FullGameTest
{
    public SkinsScreenTests()
        : base(Path.Combine(AppContext.BaseDirectory, "with-powers.json")) { }

    [Fact]
    public void In_a_tall_window_a_long_skin_name_and_its_check_mark_fit_beside_the_button_that_buys_a_skin()
    {
        var skins = ServiceController.Get<SkinController>();
        skins.SetCurrentSkin(skins.GetSkinById("STRAWBERRY"));

        Ui!.OpenScreenSync<SkinsScreenView>();
        RunFrames(Second);

        var checkMark = Ui.CurrentScreen!.Object.GetAll<Image>()
            .First(image => image.Picture == Icons.CheckBadge && image.ParentElement is Label);
        var buyButton = UserInterface.Find("BuySkin")!;
        Assert.InRange(checkMark.CanvasArea.Right, 0, buyButton.CanvasArea.X);
    }

    [Fact]
    public void A_button_leads_back_to_the_hero_that_a_bought_skin_has_replaced()
    {
        var (skins, characters) = (
            ServiceController.Get<SkinController>(),
            ServiceController.Get<CharactersManager>()
        );
        var hero = characters.GetCharacterById("cubby_char")!;
        characters.MarkPowersDiscovered();
        characters.SelectCharacter(hero);
        CurrenciesController.SetCurrency(Currency.CO, 1000);
        Ui!.OpenScreenSync<SkinsScreenView>();
        RunFrames(Second);

        Tap("BuySkin");
        RunUntil(() => Ui.CurrentPopup is SkinUnlockedPopupView);
        Assert.Equal(hero.Skin, skins.GetCurrentSkin());
        RunFrames(5 * Second);
        Tap("NextSkin");
        RunFrames(2 * Second);

        Assert.False(skins.GetCurrentSkin().IsCharacterPowerSkin);
        Tap("BackToHero");
        Assert.Equal(hero, CharactersManager.SelectedHero);
        Assert.Null(UserInterface.Find("BackToHero"));
    }
}
