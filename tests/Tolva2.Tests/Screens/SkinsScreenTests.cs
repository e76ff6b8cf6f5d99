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
    public void The_wardrobe_says_whether_the_player_wears_a_hero_or_a_skin()
    {
        var characters = ServiceController.Get<CharactersManager>();
        characters.SelectCharacter(characters.GetCharacterById("cubby_char")!);
        Ui!.OpenScreenSync<SkinsScreenView>();
        RunFrames(Second);
        Assert.Equal((true, false), (Shows("Your hero"), Shows("Your skin")));

        Tap(Cube.Id);
        Assert.Equal((false, true), (Shows("Your hero"), Shows("Your skin")));

        bool Shows(string text) =>
            Ui!.CurrentScreen!.Object.GetAll<Label>().Any(label => label.Text == text);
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
