using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Powers;
using Tolva2.Screens;
using Tolva2.Skins;

namespace Tolva2.Tests.Screens;

/// <summary>Tests that a player with only a keyboard or only a gamepad can unlock, upgrade and use the first character.</summary>
public sealed class FirstCharacterTests()
    : FullGameTest(Path.Combine(AppContext.BaseDirectory, "with-powers.json"))
{
    const int MaxPresses = 60;

    bool _usesGamepad;

    static CharactersManager Characters => ServiceController.Get<CharactersManager>();

    static CharacterModel Cubby => Characters.GetCharacterById("cubby_char")!;

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void An_unlocked_skin_makes_the_character_collection_available_if_there_is_no_skins_tab(
        bool hasSkinsTab,
        bool isAvailable
    )
    {
        FeatureManager.Configuration.NavBar.Config.KeepClassicTabs = hasSkinsTab;
        ServiceController
            .Get<SkinController>()
            .UnlockSkinById("FOX", "test", ignoreNotification: true);
        Assert.Equal(isAvailable, CharacterUiController.IsCharacterCollectionAvailable);

        Cubby.AddLevels(1);
        Assert.True(CharacterUiController.IsCharacterCollectionAvailable);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_first_character_can_be_won_and_upgraded_and_played_with_only_keys_or_a_gamepad(
        bool usesGamepad
    )
    {
        _usesGamepad = usesGamepad;
        CurrenciesController.SetCurrency(Currency.CO, 5000);
        ServiceController.Get<ChestsController>().Open(ChestType.CommonFtue, "test");
        RunFrames(40);
        PressConfirmUntil(() => Ui!.CurrentPopup is CharacterDiscoveryScreenView);
        PressConfirmUntil(() => Ui!.CurrentPopup is null);
        Assert.Equal(Cubby, CharactersManager.SelectedHero);

        MoveFocusTo("Heroes");
        PressConfirmUntil(() => Ui!.CurrentScreen is CharacterSelectionScreenView);
        MoveFocusTo(Cubby.Skin.Id);
        PressConfirmUntil(() => Ui!.CurrentScreen is CharacterInfosScreenView);
        MoveFocusTo("Upgrade");
        PressConfirmUntil(() => Cubby.Level == 2);

        RestartProgram();
        Start();
        Assert.Equal(2, Cubby.Level);
        Assert.Equal(Cubby, CharactersManager.SelectedHero);

        MoveFocusTo("Play");
        PressConfirmUntil(() => Ui!.CurrentScreen is CharacterPowersTutorialScreenView);
        PressConfirmUntil(() => Ui!.CurrentScreen is GameScreenView);
        var powers = ServiceController.Get<PowerOwnersRegistry>().LocalPlayerCharacter!;
        powers.ChargePowersInstantly();
        RunFrames();
        Assert.True(powers.PowerController.IsCharged);

        PressKeyOrButton(_usesGamepad ? Key.PadA : Key.Space, _usesGamepad);

        Assert.False(powers.PowerController.IsCharged);
    }

    [Fact]
    public void The_popup_about_a_new_hero_shows_the_number_of_cards_that_its_chest_held()
    {
        ServiceController.Get<ChestsController>().Open(ChestType.CommonFtue, "test");
        RunFrames(40);
        PressConfirmUntil(() => Ui!.CurrentPopup is CharacterDiscoveryScreenView);

        var gauge = Ui!.CurrentPopup!.Object.GetInChildren<CharacterCardsGauge>(
            includeInactive: true
        )!;
        Assert.True(Cubby.CardCount > 0);
        Assert.Equal($"{Cubby.CardCount} / {Cubby.NextUpgrade?.Cards}", gauge.Text);
    }

    [Fact]
    public void Enter_skips_the_introduction_of_a_new_character_and_the_focus_moves_to_Collect()
    {
        Ui!.OpenPopup<CharacterDiscoveryScreenView>()!.StartReveal(Cubby, null);
        RunFrames(30);

        Type(Key.Enter);
        Assert.Equal("SeeAll", MenuFocus.FocusedElement?.Name);
        RunFrames(30);
        Assert.Equal("Collect", MenuFocus.FocusedElement?.Name);
    }

    [Fact]
    public void The_first_press_of_Enter_in_the_tutorial_about_powers_starts_the_match()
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

    /// <summary>Presses the button that has the focus again and again until the condition is true.</summary>
    void PressConfirmUntil(Func<bool> condition)
    {
        for (var i = 0; i < MaxPresses && !condition(); i++)
        {
            PressKeyOrButton(_usesGamepad ? Key.PadA : Key.Enter, _usesGamepad);
            RunFrames(30);
        }
        Assert.True(
            condition(),
            $"{Ui!.CurrentPopup ?? (object?)Ui.CurrentScreen}, {MenuFocus.FocusedElement}"
        );
    }

    /// <summary>Moves the focus with the arrow keys, or with the gamepad, until the element has it.</summary>
    void MoveFocusTo(string elementName)
    {
        for (var i = 0; i < MaxPresses && MenuFocus.FocusedElement?.Name != elementName; i++)
        {
            var way =
                UserInterface.Find(elementName)!.CanvasCentre
                - (MenuFocus.FocusedElement?.CanvasCentre ?? default);
            var before = MenuFocus.FocusedElement;
            var (across, up) = (way.X > 0 ? Key.Right : Key.Left, way.Y > 0 ? Key.Up : Key.Down);
            var isFlat = MathF.Abs(way.X) > MathF.Abs(way.Y);
            PressKeyOrButton(isFlat ? across : up, _usesGamepad);
            if (MenuFocus.FocusedElement == before)
                PressKeyOrButton(isFlat ? up : across, _usesGamepad);
        }
        Assert.Equal(elementName, MenuFocus.FocusedElement?.Name);
    }

    void PressKeyOrButton(Key key, bool onGamepad)
    {
        if (onGamepad)
            PressPadButton(key);
        else
            Type(key);
    }
}
