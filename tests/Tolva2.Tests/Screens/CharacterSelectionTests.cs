using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Economy;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

[Trait(Program.Length, Program.Long)]
public sealed class CharacterSelectionTests : MenuTest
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
    public void Those_who_can_grow_come_first_then_the_highest(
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
    public void An_unknown_order_that_was_stored_counts_as_none()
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
    public void A_level_is_never_shown_on_the_card_of_another_character()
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
    public void The_next_level_may_need_a_purchase_first()
    {
        CurrenciesController.SetCurrency(Currency.CO, 0);
        Open();

        Tap("Upgrade");
        RunFrames(60);

        Assert.Equal(2, Get("cubby_char").Level);
        Assert.NotNull(UserInterface.Find("FirstPack"));
    }

    [Fact]
    public void A_card_leads_to_its_character_and_that_one_back()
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
    public void Who_comes_back_from_a_page_finds_its_character_and_not_somebody_new()
    {
        TurnToSandyThoughSomebodyIsNew();
        Tap("Close");
        RunFrames(60);

        Assert.Contains(Cards, card => card.Character == Get("sandy_char"));
    }

    [Fact]
    public void Whose_clothes_were_changed_is_found_in_the_list()
    {
        FeatureManager.Configuration.CharacterOutfits.Config.IsEnabled = true;
        TurnToSandyThoughSomebodyIsNew();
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
    public void Who_was_taken_along_from_a_page_hides_nobody_new()
    {
        LookAtAll();
        Open();
        Tap("SANDY");
        RunFrames(60);
        Tap("CharacterPowers/cp_ui_button_equip");
        RunFrames(90);
        var last = Characters.GetAllCharacters()[^1];
        last.AddLevels(1);

        Open();

        Assert.Contains(Cards, card => card.Character == last);
    }

    [Fact]
    public void The_collection_opens_where_the_chosen_one_stands()
    {
        var last = Characters.GetAllCharacters()[^1];
        Characters.SelectCharacter(last);
        LookAtAll();

        Open();
        Assert.Contains(Cards, card => card.Character == last);

        Tap("Home");
        RunFrames(40);
        Characters.SelectCharacter(Get("cubby_char"));
        Open();
        Assert.Contains(Cards, card => card.Character == Get("cubby_char"));
    }

    [Fact]
    public void The_tab_tells_of_somebody_new_until_he_was_seen()
    {
        LookAtAll();
        var last = Characters.GetAllCharacters()[^1];
        last.AddLevels(1);
        Open();
        Assert.Contains(Cards, card => card.Character == last);
        var badge = ServiceController
            .Get<NavBarController>()
            .Object.GetAll<NavTabView>()
            .Single(tab => tab.Name == "Heroes")
            .SecondaryBadge;

        Assert.True(badge.ShowsNewLabel);

        Tap("Home");
        RunFrames(40);

        Assert.True(badge.HasNotification);
        Assert.False(badge.ShowsNewLabel);
    }

    [Fact]
    public void Cards_that_were_all_seen_scroll_without_garbage()
    {
        foreach (var character in Characters.GetAllCharacters())
            character.AddLevels(2);
        Open();
        var list = Screen.Object.GetInChildren<CardGrid>()!.List;
        var drawn = new DrawList();

        // At first, buffers grow until each card has room for everybody's words.
        Assert.Equal(0, Enumerable.Range(0, 15).Min(_ => GarbageOfOneLook()));

        long GarbageOfOneLook()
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

    static void LookAtAll()
    {
        foreach (var character in Characters.GetAllCharacters())
            character.IsNew = false;
    }

    static IEnumerable<CharacterSelectionCardView> Cards =>
        Screen
            .Object.GetAll<CharacterSelectionCardView>(includeInactive: false)
            .Where(card => card.Character.IsUnlocked);

    static CharacterModel Get(string id) => Characters.GetCharacterById(id)!;

    void TurnToSandyThoughSomebodyIsNew()
    {
        LookAtAll();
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
