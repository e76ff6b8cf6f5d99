using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Skins;
using Tolva2.Wardrobe;

namespace Tolva2.Tests.Screens;

public sealed class SkinsScreenTests : FullGameTest
{
    public SkinsScreenTests()
        : base(Path.Combine(AppContext.BaseDirectory, "with-powers.json")) { }

    static SkinModel CurrentSkin => ServiceController.Get<SkinController>().GetCurrentSkin();

    static SkinModel Cube =>
        ServiceController.Get<SkinController>().GetSkinById(SkinController.CubeSkin);

    [Fact]
    public void The_wardrobe_opens_the_tab_of_the_worn_skin_even_if_a_skin_in_another_tab_was_won()
    {
        ServiceController.Get<SkinController>().UnlockSkinById("BEE", "test");
        ServiceController.Get<SkinController>().SetCurrentSkin(Cube);

        Ui!.OpenScreenSync<SkinsScreenView>();
        RunFrames(Second);

        Assert.NotNull(UserInterface.Find(Cube.Id));
        Assert.Null(UserInterface.Find("BEE"));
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
