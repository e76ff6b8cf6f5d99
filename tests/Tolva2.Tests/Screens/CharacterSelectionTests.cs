using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Economy;
using Tolva2.Shop;
using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

[Trait(Program.Length, Program.Long)]
public sealed class CharacterSelectionTests : FullGameTest
{
    public CharacterSelectionTests()
        : base(Path.Combine(AppContext.BaseDirectory, "with-powers.json"))
    {
        Get("cubby_char").AddLevels(2);
        Get("sandy_char").AddLevels(4);
        Get("shello_char").AddLevels(1);
        Characters.AddCharacterCardCount(Get("cubby_char"), 5000);
        Characters.AddCharacterCardCount(Get("shello_char"), 5000);
    }

    static CharactersManager Characters => ServiceController.Get<CharactersManager>();

    static CharacterSelectionScreenView Screen =>
        Ui!.GetScreenSync<CharacterSelectionScreenView>()!;

    [Theory]
    [InlineData(CharacterSelectionSortingTypes.Rarity, "cubby sandy bunbun | hornix | shello")]
    [InlineData(CharacterSelectionSortingTypes.Class, "cubby | bunbun hornix | sandy | shello")]
    [InlineData(
        CharacterSelectionSortingTypes.Upgradeability,
        "cubby shello | sandy bunbun hornix"
    )]
    [InlineData(CharacterSelectionSortingTypes.Level, "sandy cubby shello bunbun hornix")]
    public void The_character_collection_can_be_sorted_by_rarity_or_class_or_upgradability_or_level(
        CharacterSelectionSortingTypes sorting,
        string expected
    )
    {
        CharacterModel[] roster =
        [
            .. new[] { "cubby", "bunbun", "sandy", "hornix", "shello" }.Select(name =>
                Get($"{name}_char")
            ),
        ];

        var groups = CharacterSelectionSorter.Sort(sorting, roster);

        var names = groups.Select(group =>
            string.Join(' ', group.Characters.Select(c => c.Id.Replace("_char", "")))
        );
        Assert.Equal(expected, string.Join(" | ", names));
    }

    [Fact]
    public void The_character_collection_is_sorted_by_rarity_if_the_saved_sorting_is_unknown()
    {
        Preferences.Set(CharacterSelectionScreenView.SortingTypeKey, 7);

        Open();

        Assert.Equal(
            CharacterSelectionSortingTypes.Rarity,
            CharacterSelectionScreenView.SortingType
        );
        Assert.NotEmpty(Cards);
    }

    [Fact]
    public void Each_card_in_the_collection_still_shows_the_level_of_its_own_character_after_sorting()
    {
        CurrenciesController.SetCurrency(Currency.CO, 100_000);
        Open();

        Tap("Upgrade");
        Tap("Upgrade");
        Assert.Equal(4, Get("cubby_char").Level);
        Tap("CharacterPowers/cp_ui_level");
        RunFrames(150);

        Assert.All(Cards, card =>
            Assert.Contains($"{card.Character.Level}", card.LevelText, StringComparison.Ordinal)
        );
    }

    [Fact]
    public void Upgrading_a_character_in_the_collection_without_enough_coins_offers_to_buy_coins()
    {
        CurrenciesController.SetCurrency(Currency.CO, 0);
        Open();

        Tap("Upgrade");
        RunFrames(60);

        Assert.Equal(2, Get("cubby_char").Level);
        Assert.NotNull(UserInterface.Find("FirstPack"));
    }

    [Fact]
    public void In_a_wide_window_the_price_of_an_upgrade_stays_inside_the_card_after_a_click_on_it()
    {
        if (!TestWindow.TryOpen(640, 360))
        {
            Assert.Skip("There is no screen to open a window on");
            return;
        }
        CurrenciesController.SetCurrency(Currency.CO, 100_000);
        Ui!.OpenScreenSync<CharacterSelectionScreenView>();
        RunWindow();
        Cards
            .Single(card => card.Character == Get("cubby_char"))
            .Object.GetInChildren<CharacterUpgradeShortcut>()!
            .Object.GetInChildren<RaisedButton>()!
            .PerformClick();
        RunWindow();
        var areas = Cards
            .SelectMany(card =>
                card.Object.GetAll<CharacterUpgradeShortcut>(includeInactive: false)
                    .Select(shortcut => (Card: card.FrameArea, Price: shortcut.CanvasArea))
            )
            .ToArray();
        GameWindow.Close();

        Assert.Equal(3, Get("cubby_char").Level);
        Assert.NotEmpty(areas);
        Assert.All(areas, area => Assert.True(area.Price.Y > area.Card.Y));

        static void RunWindow()
        {
            for (var i = 0; i < 40; i++)
                GameWindow.RunFrame(FrameSeconds);
        }
    }

    [Fact]
    public void A_click_on_a_locked_hero_says_what_it_can_do_and_covers_neither_its_picture_nor_its_name()
    {
        Open();

        Tap("BUNBUN");
        RunFrames(30);

        var card = Screen
            .Object.GetAll<CharacterSelectionCardView>()
            .Single(card => card.Character == Get("bunbun_char"));
        var power = CharactersUtils.GetPowerDescription(card.Character.PowerModels[0].Type);
        var hint = Screen
            .Object.GetAll<PillLabel>()
            .Single(pill => pill.Label.Text.Contains(power, StringComparison.Ordinal));
        Assert.False(hint.CanvasArea.Overlaps(card.FrameArea));
    }

    [Fact]
    public void Closing_a_character_that_was_opened_from_the_collection_returns_to_the_collection()
    {
        Open();

        Tap("SANDY");
        RunFrames(60);
        Assert.IsType<CharacterInfosScreenView>(Ui!.CurrentScreen);
        Tap("Close");
        RunFrames(60);

        Assert.Same(Screen, Ui.CurrentScreen);
    }

    [Fact]
    public void After_viewing_a_character_the_collection_scrolls_back_to_it_and_not_to_a_new_character()
    {
        OpenSandyWhileAnotherCharacterIsNew();
        Tap("Close");
        RunFrames(60);

        Assert.Contains(Cards, card => card.Character == Get("sandy_char"));
    }

    [Fact]
    public void After_a_character_is_selected_in_its_outfits_panel_the_collection_scrolls_back_to_it()
    {
        FeatureManager.Configuration.CharacterOutfits.Config.IsEnabled = true;
        OpenSandyWhileAnotherCharacterIsNew();
        Tap("Outfits");
        RunFrames(60);
        Characters.SelectCharacter(Get("sandy_char"));
        Tap("CloseOutfits");
        RunFrames(60);

        Tap("Close");
        RunFrames(60);

        Assert.Contains(Cards, card => card.Character == Get("sandy_char"));
    }

    [Fact]
    public void The_collection_scrolls_to_a_character_just_selected_even_if_another_one_is_new()
    {
        MarkAllCharactersAsSeen();
        Open();
        Tap("SANDY");
        RunFrames(60);
        Tap("CharacterPowers/cp_ui_button_equip");
        RunFrames(90);
        Characters.GetAllCharacters()[^1].AddLevels(1);

        Open();

        Assert.Contains(Cards, card => card.Character == Get("sandy_char"));
    }

    [Fact]
    public void The_character_collection_scrolls_to_the_selected_character_when_it_opens()
    {
        var last = Characters.GetAllCharacters()[^1];
        Characters.SelectCharacter(last);
        MarkAllCharactersAsSeen();

        Open();
        Assert.Contains(Cards, card => card.Character == last);

        Tap("Home");
        RunFrames(40);
        Characters.SelectCharacter(Get("cubby_char"));
        Open();
        Assert.Contains(Cards, card => card.Character == Get("cubby_char"));
    }

    [Fact]
    public void The_collection_scrolls_to_the_selected_character_again_after_a_visit_to_the_shop()
    {
        var last = Characters.GetAllCharacters()[^1];
        Characters.SelectCharacter(last);
        MarkAllCharactersAsSeen();
        Open();
        Screen.Object.GetInChildren<CardGrid>()!.List.Offset = default;
        RunFrames();
        Assert.DoesNotContain(Cards, card => card.Character == last);

        Ui!.OpenScreenSync<CharactersShopScreenView>();
        RunFrames(40);
        Open();

        Assert.Contains(Cards, card => card.Character == last);
    }

    [Fact]
    public void The_heroes_tab_is_marked_as_new_until_the_player_has_seen_the_new_character()
    {
        MarkAllCharactersAsSeen();
        var last = Characters.GetAllCharacters()[^1];
        last.AddLevels(1);
        Characters.SelectCharacter(last);
        Open();
        Assert.Contains(Cards, card => card.Character == last);
        var badge = ServiceController
            .Get<NavBarController>()
            .Object.GetAll<NavTabView>()
            .Single(tab => tab.Name == "Heroes")
            .NewOrUpgradeBadge;

        Assert.True(badge.IsMarkedAsNew);

        Tap("Home");
        RunFrames(40);

        Assert.True(badge.HasNotification);
        Assert.False(badge.IsMarkedAsNew);
    }

    [Fact]
    public void Scrolling_through_the_character_collection_allocates_no_memory()
    {
        foreach (var character in Characters.GetAllCharacters())
            character.AddLevels(2);
        Open();
        var list = Screen.Object.GetInChildren<CardGrid>()!.List;
        var drawn = new DrawList();

        // The first passes may allocate memory, because the buffers for texts still grow.
        Assert.Equal(0, Enumerable.Range(0, 15).Min(_ => ScrollAndGetAllocatedBytes()));

        long ScrollAndGetAllocatedBytes()
        {
            RunFrames();
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var y = 0f; y == list.Offset.Y; y += 100)
            {
                UserInterface.UpdateLayout();
                UserInterface.Draw(drawn);
                drawn.Clear();
                list.Offset = new(0, y + 100);
            }
            list.Offset = default;
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    static void MarkAllCharactersAsSeen()
    {
        foreach (var character in Characters.GetAllCharacters())
            character.IsNew = false;
    }

    static IEnumerable<CharacterSelectionCardView> Cards =>
        Screen
            .Object.GetAll<CharacterSelectionCardView>(includeInactive: false)
            .Where(card => card.Character.IsUnlocked);

    static CharacterModel Get(string id) => Characters.GetCharacterById(id)!;

    void OpenSandyWhileAnotherCharacterIsNew()
    {
        MarkAllCharactersAsSeen();
        Characters.GetAllCharacters()[^1].AddLevels(1);
        Open();
        Screen.Object.GetInChildren<CardGrid>()!.List.Offset = default;
        RunFrames();
        Tap("SANDY");
        RunFrames(60);
    }

    void Open()
    {
        Ui!.OpenScreenSync<CharacterSelectionScreenView>();
        RunFrames(40);
    }
}
