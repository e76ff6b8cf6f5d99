using Tolva2.Boot;
using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Powers;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Chests;

public sealed class PowersChestTests : GameTest
{
    CharactersManager _characters = null!;
    ChestsController _chests = null!;
    PowersChestController _powersChests = null!;
    UIController _ui = null!;

    public PowersChestTests() => Start();

    [Theory]
    [InlineData(ChestType.Coins)]
    [InlineData(ChestType.Skin)]
    [InlineData(ChestType.CommonFtue)]
    public void The_first_chest_holds_the_first_character_and_only_cards_for_that_character(
        ChestType type
    )
    {
        CurrenciesController.AddCurrency(new(Currency.CHEST, (int)type), default);

        var chest = _powersChests.GetOrGenerateChest(_chests.CurrentPrize!);
        var cubby = Assert.Single(chest.Characters);
        Assert.Equal((25, CharacterRarityType.Common), (chest.Cards, chest.FinalRarity));
        ClaimAndCloseChest();

        Assert.Same(cubby.Character, CharactersManager.SelectedHero);
        Assert.Equal(
            (1, chest.GetCardCountAfterTaps(tapCount: 5)),
            (cubby.Character.Level, cubby.Character.CardCount)
        );
        Assert.False(_chests.IsOpen);
    }

    [Fact]
    public void If_the_player_has_a_hero_a_coin_chest_opens_as_a_common_chest_of_cards()
    {
        Unlock("cubby_char");

        Assert.Equal(
            [CharacterRarityType.Common, CharacterRarityType.Rare, CharacterRarityType.Legendary],
            Enumerable.Range(0, 3).Select(type => Open((ChestType)type).Rarity)
        );
    }

    [Theory]
    [InlineData("chest_01")]
    [InlineData("chest_02")]
    [InlineData("chest_03")]
    [InlineData("chest_epic")]
    [InlineData("chest_legendary")]
    public void A_chest_opens_with_the_same_look_that_was_shown_before_it_was_won(string tapId)
    {
        // The first chest is always common, and gives the character whose cards the second chest contains.
        for (var i = 0; i < 2; i++)
        {
            var shown = ChestsAdapter.ResolvePrize(tapId);
            CurrenciesController.AddCurrency(shown, default);

            var rarity = _powersChests.GetOrGenerateChest(_chests.CurrentPrize!).Rarity;
            Assert.Equal(
                ChestPictures.GetColour(rarity.Chest),
                ChestPictures.GetColour(shown.ChestType)
            );
            ClaimAndCloseChest();
        }
    }

    [Fact]
    public void Skipping_the_upgrade_of_a_chest_leaves_the_chest_enlarged()
    {
        var popup = _ui.OpenPopup<PowersChestPopupView>()!;
        popup.ShowChest(
            new()
            {
                Upgrades =
                [
                    new(ChestUpgradeType.UpgradeRarity, 0),
                    new(ChestUpgradeType.AddCard, 5),
                ],
            },
            FtueChestSequenceType.Default
        );
        RunFrames(Second);
        var size = popup.Object.GetInChildren<ChestView>()!.Object.LocalScale.X;

        popup.GoBack();
        RunFrames(5);
        popup.GoBack();
        RunFrames(2 * Second);

        Assert.True(popup.Object.GetInChildren<ChestView>()!.Object.LocalScale.X > size);
    }

    [Fact]
    public void A_chest_that_follows_one_with_coins_also_shows_its_title_and_its_hint()
    {
        Unlock("cubby_char");
        foreach (var character in _characters.GetAllCharacters())
            character.AddLevels(99);
        _chests.Open(ChestType.Common, "test");
        _chests.Open(ChestType.Common, "test");
        var popup = (PowersChestPopupView)_ui.CurrentPopup!;
        var first = _chests.CurrentPrize;

        while (_chests.CurrentPrize == first)
        {
            popup.GoBack();
            RunFrames(Second / 2);
        }

        Assert.Same(popup, _ui.CurrentPopup);
        foreach (
            var text in (string[])
                ["CharacterPowers/cp_tap_to_upgrade", "CharacterPowers/cp_rarity_0"]
        )
            Assert.Contains(popup.Object.GetAll<Label>(), label =>
                label.TranslationKey == text && label.CanvasArea.Width > 1
            );
    }

    [Fact]
    public void A_chest_stays_in_the_lower_half_of_the_screen_while_it_waits_to_be_opened()
    {
        var popup = _ui.OpenPopup<PowersChestPopupView>()!;
        popup.ShowChest(
            new()
            {
                Upgrades = [new(ChestUpgradeType.AddCard, 5), new(ChestUpgradeType.AddCard, 5)],
            },
            FtueChestSequenceType.Default
        );
        RunFrames(Second);
        popup.GoBack();

        // The chest hops from time to time while it waits for the next tap.
        for (var i = 0; i < 10; i++)
        {
            RunFrames(Second / 2);
            var chest = popup.Object.GetInChildren<ChestView>()!;
            Assert.InRange(chest.CanvasCentre.Y, 0, Camera.CanvasSize.Y / 2);
        }
    }

    [Fact]
    public void A_chest_that_is_opened_while_it_still_appears_leaves_the_screen_after_its_cards()
    {
        var popup = _ui.OpenPopup<PowersChestPopupView>()!;
        popup.ShowChest(
            new() { Upgrades = [new(ChestUpgradeType.AddCard, 5)] },
            FtueChestSequenceType.Default
        );
        for (var tap = 0; tap < 2; tap++)
        {
            RunFrames(3);
            popup.GoBack();
        }
        RunFrames(5 * Second);

        Assert.True(popup.Object.GetInChildren<ChestView>()!.CanvasCentre.Y < 0);
    }

    [Fact]
    public void An_unclaimed_chest_holds_the_same_cards_after_a_restart_and_gives_them_only_once()
    {
        Unlock("cubby_char");
        _chests.Open(ChestType.Rare, "test");
        var won = GetChestContents();

        Restart();
        // Opens another chest while the rare one is unclaimed. Each must keep its own rarity.
        _chests.Open(ChestType.LegendaryNewChar, "test");
        Assert.Equal(
            CharacterRarityType.Legendary,
            _powersChests.GetOrGenerateChest(_chests.CurrentPrize!).Rarity
        );
        ClaimAndCloseChest();
        Restart();
        Assert.True(_chests.CheckAndShow());
        Assert.Equal(
            CharacterRarityType.Rare,
            _powersChests.GetOrGenerateChest(_chests.CurrentPrize!).Rarity
        );
        won = GetChestContents();
        Restart();
        _chests.CheckAndShow();
        Assert.Equal(won, GetChestContents());
        var before = DescribeCharacters();
        _chests.Claim();
        var after = DescribeCharacters();
        Assert.NotEqual(before, after);
        _chests.Claim();
        _chests.Close();

        Restart();
        Assert.Equal(after, DescribeCharacters());
        Assert.False(_chests.CheckAndShow());
        for (var i = 0; i < 2; i++) // prize IDs start again, but must not find the contents of old chests
            Assert.Equal(CharacterRarityType.Epic, Open(ChestType.Epic).Rarity);

        string GetChestContents() =>
            Json.Serialize(_powersChests.GetOrGenerateChest(_chests.CurrentPrize!));
    }

    [Fact]
    public void A_saved_chest_is_refilled_if_it_is_damaged_or_holds_only_unknown_characters()
    {
        Unlock("cubby_char");
        _chests.Open(ChestType.Common, "test");
        const string key = "PowersChestController.CachedChestJson";
        var saved = TolvaStorage.GetString(key);

        foreach (
            var (damaged, error) in new[]
            {
                (saved.Replace("cubby_char", "nobody_char"), "unknown characters"),
                ("{ no chest", "is damaged"),
            }
        )
        {
            TolvaStorage.SetString(key, damaged);
            Restart();
            Assert.True(_chests.CheckAndShow());
            Assert.NotEmpty(_powersChests.GetOrGenerateChest(_chests.CurrentPrize!).Characters);
            ExpectError(error);
        }
    }

    /// <summary>The player has four common and two rare characters, who share 65 cards.</summary>
    [Fact]
    public void A_rare_chest_gives_most_cards_to_rare_characters_and_few_or_none_to_common_ones()
    {
        Unlock("cubby_char", "bunbun_char", "sandy_char", "paws_char", "hornix_char", "hoota_char");
        var seen = new HashSet<string>();
        for (var seed = 0ul; seed < 100; seed++)
        {
            var entries = new PowersChestGenerator(
                new(),
                _characters,
                new(),
                isFirstChest: false,
                new(seed)
            ).GenerateCharacters(CharacterRarityType.Rare, 65, newChar: false);
            var cards = entries.Select(entry => $"{entry.Character.Rarity} {entry.NewCards}");
            seen.Add(string.Join(", ", cards.Order()));
        }

        Assert.Equal(["Common 16, Rare 16, Rare 33", "Rare 16, Rare 49"], seen.Order());
    }

    [Fact]
    public void An_epic_chest_gives_all_its_cards_even_if_the_player_has_only_one_character()
    {
        Unlock("cubby_char");

        for (var i = 0; i < 50; i++)
        {
            var chest = _powersChests.GenerateChest(CharacterRarityType.Epic, newChar: false);
            Assert.Equal(
                chest.GetCardCountAfterTaps(tapCount: 5) + 1,
                chest.Characters.Sum(entry => entry.NewCards)
            );
        }
    }

    [Theory]
    [InlineData(CharacterRarityType.Common, 0.06f)]
    [InlineData(CharacterRarityType.Rare, 0.04f)]
    [InlineData(CharacterRarityType.Epic, 0.02f)]
    [InlineData(CharacterRarityType.Legendary, 0)]
    public void A_chest_has_the_configured_chances_to_hold_a_new_character_and_to_get_rarer_when_tapped(
        CharacterRarityType rarity,
        float rarerChancePerTap
    )
    {
        Unlock("cubby_char", "hornix_char", "shello_char", "scorcha_char");
        PowersChestOpenModel[] chests =
        [
            .. Enumerable
                .Range(0, 4000)
                .Select(_ => _powersChests.GenerateChest(rarity, newChar: false)),
        ];
        var plain = Array.FindAll(chests, chest => !chest.HasNewCharacter);

        Assert.Equal(0.05f, 1 - (float)plain.Length / chests.Length, 0.015f);
        Assert.Equal(
            rarerChancePerTap,
            plain.Average(chest => chest.GetRarityAfterTaps(tapCount: 1) - rarity),
            0.012f
        );
        Assert.All(chests, chest =>
            Assert.Equal(
                chest.GetCardCountAfterTaps(tapCount: 5) + (chest.HasNewCharacter ? 1 : 0),
                chest.Characters.Sum(entry => entry.NewCards)
            )
        );
    }

    [Fact]
    public void Common_cards_for_a_character_with_all_levels_are_turned_into_two_coins_each()
    {
        Unlock("cubby_char");
        var cubby = _characters.GetCharacterById("cubby_char")!;
        cubby.AddCards(7);
        cubby.AddLevels(99); // the 7 cards are no longer needed
        Assert.Equal(14, CurrenciesController.GetCurrency(Currency.CO));

        var chest = Open(ChestType.Common);

        var entry = chest.Characters.Single(entry => entry.Character == cubby);
        Assert.Equal(new(Currency.CO, 2 * entry.NewCards), entry.Currency);
        Assert.Equal(0, cubby.CardCount);
        Assert.Equal(14 + 2 * entry.NewCards, CurrenciesController.GetCurrency(Currency.CO));

        // Old saves can contain cards for a character with all levels. They are turned into coins at the start.
        CurrenciesController.SetCurrency(Currency.CO, 0);
        TolvaStorage.SetInt("CharactersDataModel.CharacterCardCount_cubby_char", 9);
        Restart();
        Assert.Equal(18, CurrenciesController.GetCurrency(Currency.CO));
    }

    [Fact]
    public void The_card_of_a_new_hero_shows_how_many_cards_the_player_gets_for_it()
    {
        var hero = Assert.Single(Open(ChestType.Common).Characters);

        var card = _ui.GetLayerRoot(UIViewLayerType.Overlay)
            .Add(new PowersChestCardView(new(), hero));

        Assert.Contains(
            $"x{hero.NewCards}",
            card.Object.GetAll<Label>(includeInactive: true).Select(label => label.Text)
        );
    }

    [Fact]
    public void A_card_with_coins_shows_the_whole_amount_again_after_its_coins_have_flown_away()
    {
        Unlock("cubby_char");
        _characters.GetCharacterById("cubby_char")!.AddLevels(99);
        var entry = Open(ChestType.Common).Characters.Single(entry => entry.IsCurrency);
        var card = _ui.GetLayerRoot(UIViewLayerType.Overlay)
            .Add(new PowersChestCardView(new(), entry));
        card.FlipDegrees = 0;

        card.FlyToHeader();
        RunFrames(Second);

        Assert.True(card.IsActiveAndEnabled);
        Assert.Contains(
            $"x{entry.Currency.Quantity}",
            card.Object.GetAll<Label>(includeInactive: false).Select(label => label.Text)
        );
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    [InlineData(3, 2, 1)]
    [InlineData(4, 2, 2)]
    [InlineData(5, 3, 2)]
    [InlineData(8, 3, 3, 2)]
    public void The_cards_of_a_chest_are_in_rows_of_three_or_in_rows_of_two_if_there_are_three_or_four(
        int cardCount,
        params int[] cardsPerRow
    )
    {
        var layout = _ui.GetLayerRoot(UIViewLayerType.Overlay)
            .Add(new PowersChestLayoutController());
        layout.Initialize(
            Enumerable
                .Range(0, cardCount)
                .Select(_ => new PowersChestCardView(new(), new() { CharacterId = "cubby_char" }))
        );

        var areas = layout.Cards.Select(card => card.CanvasArea).ToArray();
        Assert.Equal(cardsPerRow, areas.GroupBy(area => area.Y).Select(row => row.Count()));
        Assert.All(areas, area => Assert.Single(areas, area.Overlaps));
    }

    PowersChestOpenModel Open(ChestType type)
    {
        _chests.Open(type, "test");
        var chest = _powersChests.GetOrGenerateChest(_chests.CurrentPrize!);
        ClaimAndCloseChest();
        return chest;
    }

    void Unlock(params string[] ids)
    {
        // Marks the first chest as opened, because its contents are fixed.
        TolvaStorage.SetInt("PowersChestController.NewCharChestsOpened", 1);
        foreach (var id in ids)
            _characters.GetCharacterById(id)!.AddLevels(1);
    }

    string DescribeCharacters() =>
        string.Join(
            ", ",
            _characters.GetAllCharacters().Select(c => $"{c.Id} {c.Level} {c.CardCount}")
        );

    void ClaimAndCloseChest()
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
        FeatureManager.Configuration.CharacterPowers.Config.IsEnabled = true;
        _ui = UserInterface
            .AddCanvas("Interface")
            .Object.Add(new UIController { Configuration = UIConfiguration.Views });
        StartServices(
            Tolva2.Core.ServiceControllerIds.SceneJourney,
            _ui,
            _powersChests = new(),
            _chests = new(),
            new EconomyController(),
            new SkinController(),
            new PowersConfiguration(),
            _characters = new()
        );
    }
}
