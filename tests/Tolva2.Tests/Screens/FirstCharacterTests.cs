using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Powers;
using Tolva2.Screens;
using Tolva2.Skins;

namespace Tolva2.Tests.Screens;

/// <summary>Somebody who has only a keyboard, or only a pad, finds the first character, raises it and plays with it.</summary>
public sealed class FirstCharacterTests()
    : MenuTest(Path.Combine(AppContext.BaseDirectory, "with-powers.json"))
{
    const int MostPresses = 60;

    bool _hasPad;

    static CharactersManager Characters => ServiceController.Get<CharactersManager>();

    static CharacterModel Cubby => Characters.GetCharacterById("cubby_char")!;

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_skin_opens_the_collection_where_no_other_tab_shows_it(
        bool hasClassicTabs,
        bool opens
    )
    {
        FeatureManager.Configuration.NavBar.Config.KeepClassicTabs = hasClassicTabs;
        ServiceController
            .Get<SkinController>()
            .UnlockSkinById("FOX", "test", ignoreNotification: true);
        Assert.Equal(opens, CharacterUiController.IsCollectionAvailable);

        Cubby.AddLevels(1);
        Assert.True(CharacterUiController.IsCollectionAvailable);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void From_the_first_chest_to_the_first_power(bool hasPad)
    {
        _hasPad = hasPad;
        CurrenciesController.SetCurrency(Currency.CO, 5000);
        ServiceController.Get<ChestsController>().Open(ChestType.CommonFtue, "test");
        RunFrames(40);
        ConfirmUntil(() => Ui!.CurrentPopup is CharacterDiscoveryScreenView);
        ConfirmUntil(() => Ui!.CurrentPopup is null);
        Assert.Equal(Cubby, CharactersManager.SelectedHero);

        GoTo("Heroes");
        ConfirmUntil(() => Ui!.CurrentScreen is CharacterSelectionScreenView);
        GoTo(Cubby.Skin.Id);
        ConfirmUntil(() => Ui!.CurrentScreen is CharacterInfosScreenView);
        GoTo("Upgrade");
        ConfirmUntil(() => Cubby.Level == 2);

        RestartProgram();
        Start();
        Assert.Equal(2, Cubby.Level);
        Assert.Equal(Cubby, CharactersManager.SelectedHero);

        GoTo("Play");
        ConfirmUntil(() => Ui!.CurrentScreen is CharacterPowersTutorialScreenView);
        ConfirmUntil(() => Ui!.CurrentScreen is GameScreenView);
        var powers = ServiceController.Get<MatchPowersRegistry>().LocalPlayerCharacter!;
        powers.ChargePowersInstantly();
        RunFrames();
        Assert.True(powers.PowerController.IsCharged);

        Press(_hasPad ? Key.PadA : Key.Space, _hasPad);

        Assert.False(powers.PowerController.IsCharged);
    }

    [Fact]
    public void After_the_mouse_Enter_hurries_what_shows_a_new_character_and_then_collects_it()
    {
        Ui!.OpenPopup<CharacterDiscoveryScreenView>()!.StartReveal(Cubby, null);
        RunFrames(30);

        Type(Key.Enter);
        Assert.Equal("SeeAll", MenuFocus.FocusedElement?.Name);
        RunFrames(30);
        Assert.Equal("Collect", MenuFocus.FocusedElement?.Name);
    }

    [Fact]
    public void After_the_mouse_one_Enter_plays_from_the_lesson_about_powers()
    {
        var hasPlayed = false;
        Ui!
            .GetScreenSync<CharacterPowersTutorialScreenView>()!
            .SetupOnValidationCallback(() => hasPlayed = true);
        Ui.OpenScreenSync<CharacterPowersTutorialScreenView>();
        RunFrames(60);

        Type(Key.Enter);

        Assert.True(hasPlayed);
    }

    /// <summary>Presses whatever is chosen until then.</summary>
    void ConfirmUntil(Func<bool> isSo)
    {
        for (var i = 0; i < MostPresses && !isSo(); i++)
        {
            Press(_hasPad ? Key.PadA : Key.Enter, _hasPad);
            RunFrames(30);
        }
        Assert.True(
            isSo(),
            $"{Ui!.CurrentPopup ?? (object?)Ui.CurrentScreen}, {MenuFocus.FocusedElement}"
        );
    }

    /// <summary>Follows the arrows that lead nearer to the control.</summary>
    void GoTo(string name)
    {
        for (var i = 0; i < MostPresses && MenuFocus.FocusedElement?.Name != name; i++)
        {
            var way =
                UserInterface.Find(name)!.CanvasCentre
                - (MenuFocus.FocusedElement?.CanvasCentre ?? default);
            var before = MenuFocus.FocusedElement;
            var (across, up) = (way.X > 0 ? Key.Right : Key.Left, way.Y > 0 ? Key.Up : Key.Down);
            var isFlat = MathF.Abs(way.X) > MathF.Abs(way.Y);
            Press(isFlat ? across : up, _hasPad);
            if (MenuFocus.FocusedElement == before)
                Press(isFlat ? up : across, _hasPad);
        }
        Assert.Equal(name, MenuFocus.FocusedElement?.Name);
    }

    void Press(Key key, bool onPad)
    {
        if (onPad)
            PressPadButton(key);
        else
            Type(key);
    }
}
