using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Economy;
using Tolva2.Outfits;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

public sealed class CharacterInfosScreenTests : FullGameTest
{
    /// <summary>How long the animation after an upgrade takes.</summary>
    const int LevelUpAnimationFrames = 70;

    public CharacterInfosScreenTests()
        : base(Path.Combine(AppContext.BaseDirectory, "with-powers.json"))
    {
        foreach (var id in (string[])["cubby_char", "bunbun_char", "scorcha_char"])
            Get(id).AddLevels(1);
    }

    static CharactersManager Characters => ServiceController.Get<CharactersManager>();

    static CharacterInfosScreenView InfosScreen => Ui!.GetScreenSync<CharacterInfosScreenView>()!;

    static CharacterModel Bunbun => Get("bunbun_char");

    [Fact]
    public void Rapid_taps_on_the_upgrade_button_pay_only_once_for_each_character_level()
    {
        Characters.AddCharacterCardCount(Bunbun, 5000);
        CurrenciesController.SetCurrency(Currency.CO, 100_000);
        Open(Bunbun);
        var place = UserInterface.Find("Upgrade")!.CanvasCentre;
        var (cards, coins) = (Bunbun.CardCount, 100_000);

        for (var i = 0; i < 40; i++)
        {
            if (Bunbun.NextUpgrade is not { IsEvolution: false } next)
                break;
            var level = Bunbun.Level;
            Input.FeedPointer(place, isDown: i % 4 < 2);
            RunFrames();
            if (Bunbun.Level == level)
                continue;
            (cards, coins) = (cards - next.Cards, coins - next.Price.Quantity);
            Assert.Equal(level + 1, Bunbun.Level);
        }

        Assert.True(Bunbun.Level > 1);
        Assert.Equal(cards, Bunbun.CardCount);
        Assert.Equal(coins, CurrenciesController.GetCurrency(Currency.CO));
    }

    [Fact]
    public void Buying_the_missing_coins_also_completes_the_character_upgrade_that_needed_them()
    {
        Characters.AddCharacterCardCount(Bunbun, 5000);
        CurrenciesController.SetCurrency(Currency.CO, 0);
        CurrenciesController.SetCurrency(Currency.GE, 1000);
        Open(Bunbun);

        Tap("Upgrade");
        RunFrames(60);
        Assert.Equal(1, Bunbun.Level);
        Tap("FirstPack");
        RunFrames(150);

        Assert.Equal(2, Bunbun.Level);
    }

    [Fact]
    public void A_character_upgrade_without_enough_cards_takes_no_coins_and_offers_no_purchase()
    {
        CurrenciesController.SetCurrency(Currency.CO, 5000);
        Open(Bunbun);

        Tap("Upgrade");
        RunFrames(LevelUpAnimationFrames);

        Assert.Equal(1, Bunbun.Level);
        Assert.Equal(5000, CurrenciesController.GetCurrency(Currency.CO));
        Assert.Null(UserInterface.Find("FirstPack"));
    }

    /// <param name="framesUntilClick">Number of frames until the player clicks, which skips the rest of the animation.</param>
    [Theory]
    [InlineData(5)]
    [InlineData(30)]
    [InlineData(6 * Second)] // the animation is over
    public void A_hero_stands_as_before_after_an_evolution_even_if_the_player_skips_it(
        int framesUntilClick
    )
    {
        Characters.AddCharacterCardCount(Bunbun, 5000);
        CurrenciesController.SetCurrency(Currency.GE, 1000);
        while (Bunbun.NextUpgrade is { IsEvolution: false })
            Bunbun.AddLevels(1);
        Open(Bunbun);
        var hero = InfosScreen.Object.GetAll<CharacterFigure>(includeInactive: false).Single();
        hero.LooksAtPointer = false;
        RunFrames(Second);
        var (feet, front) = GetPose();

        Tap("Upgrade");
        RunFrames(framesUntilClick);
        TapAt(new(Camera.CanvasSize.X / 2, 10));
        RunFrames(Second);

        Assert.NotEqual(true, Bunbun.NextUpgrade?.IsEvolution);
        Assert.Equal(0, Vector3.Distance(feet, GetPose().Feet), 0.5f);
        Assert.Equal(0, Vector3.Distance(front, GetPose().Front), 0.02f);

        // Where the hero stands, and in which direction it looks. Its breath changes neither of them.
        (Vector3 Feet, Vector3 Front) GetPose() =>
            (
                Vector3.Transform(
                    new(0, -CharacterCube.HalfSize.Y / SkinPictures.CubeWidth, 0),
                    hero.Pose
                ),
                Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, hero.Pose))
            );
    }

    [Fact]
    public void The_character_screen_shows_no_powers_or_upgrade_button_for_a_classic_skin()
    {
        Open(Get("scorcha_char"));
        Assert.Equal(4, Count<CharacterPowerGauge>());

        InfosScreen.InitializeWithLegacySkin(
            ServiceController.Get<SkinController>().GetSkinById("BEE")
        );
        RunFrames(30);
        Assert.Equal(0, Count<CharacterPowerGauge>());
        Assert.Null(UserInterface.Find("NextCharacter"));
        Assert.Null(UserInterface.Find("Upgrade"));

        InfosScreen.InitializeWithCharacter(Bunbun);
        RunFrames(30);
        Assert.Equal((2, 1), (Count<CharacterPowerGauge>(), Count<CharacterCardsGauge>()));
        Assert.NotNull(UserInterface.Find("Upgrade"));
    }

    [Theory]
    [InlineData(1, CharacterPowerGauge.GaugeState.Upgradable)]
    [InlineData(100, CharacterPowerGauge.GaugeState.Maxed)] // up to the last level
    public void A_power_is_shown_as_upgradable_until_its_character_has_reached_the_last_level(
        int addedLevels,
        CharacterPowerGauge.GaugeState expectedState
    )
    {
        Bunbun.AddLevels(addedLevels);

        Open(Bunbun);

        Assert.Equal(
            expectedState,
            InfosScreen.Object.GetAll<CharacterPowerGauge>(includeInactive: false).First().State
        );
    }

    [Fact]
    public void The_next_and_previous_buttons_cycle_only_through_characters_that_the_player_owns()
    {
        var shown = new List<string?>();
        Open(Bunbun);
        InfosScreen.FocussedCharacterChanged += (character, _) => shown.Add(character?.Id);

        for (var i = 0; i < 3; i++)
        {
            Tap("NextCharacter");
            RunFrames(30);
        }
        Tap("PreviousCharacter");
        RunFrames(30);
        Assert.Equal(["scorcha_char", "cubby_char", "bunbun_char", "cubby_char"], shown);

        Tap("CharacterPowers/cp_ui_button_equip");
        RunFrames(60);
        Assert.Equal("cubby_char", CharactersManager.SelectedHero?.Id);
        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);
    }

    [Fact]
    public void In_a_wide_window_the_left_arrow_key_leads_past_the_figure_to_the_previous_button()
    {
        Open(Bunbun);
        InfosScreen.Object.GetInChildren<SplitView>()!.SetSize(new(3413, Camera.CanvasSize.Y));
        MenuFocus.SetFocus(UserInterface.Find("NextCharacter")!);

        PressPadButton(Key.Left);

        Assert.Equal("PreviousCharacter", MenuFocus.FocusedElement?.Name);
    }

    /// <param name="heightsAbovePanel">
    /// Heights to which the pressed pointer moves, in canvas units above the upper edge of the panel.
    /// </param>
    [Theory]
    [InlineData(false, 300)]
    [InlineData(true, 300, 400, 300)] // drags the character to turn it, and ends where it began
    [InlineData(true, 300, -200)]
    [InlineData(true, -200, 300)]
    public void A_click_outside_the_outfits_panel_closes_it_but_a_drag_does_not(
        bool staysOpen,
        params int[] heightsAbovePanel
    )
    {
        FeatureManager.Configuration.CharacterOutfits.Config.IsEnabled = true;
        Open(Bunbun);
        Tap("Outfits");
        RunFrames(30);

        var place = new Vector2(Camera.CanvasSize.X / 2, 0);
        foreach (var height in heightsAbovePanel)
        {
            place.Y = OutfitsPopoverView.PanelHeight + height;
            Input.FeedPointer(place, isDown: true);
            RunFrames(2);
        }
        Input.FeedPointer(place, isDown: false);
        RunFrames(30);

        Assert.Equal(staysOpen, UserInterface.Find("CloseOutfits") is not null);
    }

    [Theory]
    [InlineData(1, 5, 0, 72, 42)]
    [InlineData(3, 5, 144, 216, 186)]
    [InlineData(5, 5, 288, 288, 330)]
    [InlineData(1, 1, 288, 288, 150)] // a power with a single level is complete from the start
    public void The_bar_of_a_power_fills_in_equal_steps_and_is_full_at_the_last_level(
        int level,
        int maxLevel,
        float filledWidth,
        float filledWidthAtNextLevel,
        float nextStepCentreX
    )
    {
        var ranks = new PowerLevelBarLayout(level, maxLevel);

        Assert.Equal(
            (filledWidth, filledWidthAtNextLevel, nextStepCentreX),
            (ranks.Reached, ranks.Next, ranks.NextLevelCentreX)
        );
    }

    [Fact]
    public void Each_letter_in_the_name_of_a_legendary_character_has_its_own_colour()
    {
        Assert.Equal(
            "<color=#FFFFFF>A</color><color=#FFF09F>b</color><color=#FCDE3A>c</color>",
            LegendaryTextFormatter.FormatLegendaryName("Abc")
        );
        Assert.Equal(
            "<color=#FFFC52>A</color><color=#A5FCFF>b</color><color=#43FFFF>c</color>",
            LegendaryTextFormatter.FormatLegendaryLabel("Abc")
        );
        Assert.Equal("", LegendaryTextFormatter.FormatLegendaryLabel(""));
    }

    static CharacterModel Get(string id) => Characters.GetCharacterById(id)!;

    static int Count<T>()
        where T : Element => InfosScreen.Object.GetAll<T>(includeInactive: false).Count();

    void Open(CharacterModel character)
    {
        InfosScreen.InitializeWithCharacter(character);
        Ui!.OpenScreenSync<CharacterInfosScreenView>();
        RunFrames(40);
    }
}
