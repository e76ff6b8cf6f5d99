using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Chests;

public sealed class PowersChestTests : GameTest
{
    CharactersManager _characters = null!;
    ChestsController _chests = null!;
    PowersChestController _cards = null!;
    UIController _ui = null!;

    public PowersChestTests() => Start();

    [Theory]
    [InlineData(ChestType.Coins)]
    [InlineData(ChestType.Skin)]
    [InlineData(ChestType.CommonFtue)]
    public void The_first_chest_brings_the_first_character_with_all_cards(ChestType type)
    {
        CurrenciesController.AddCurrency(new(Currency.CHEST, (int)type), default);

        var chest = _cards.GetOrGenerateChest(_chests.CurrentPrize!);
        var cubby = Assert.Single(chest.Characters);
        Assert.Equal((25, CharacterRarityType.Common), (chest.Cards, chest.FinalRarity));
        ClaimAndClose();

        Assert.Same(cubby.Character, CharactersManager.SelectedHero);
        Assert.Equal(
            (1, chest.GetCardCount(tapCount: 5)),
            (cubby.Character.Level, cubby.Character.CardCount)
        );
        Assert.False(_chests.IsOpen);
    }

    [Fact]
    public void Plain_chests_stay_ever_better_ones_once_there_are_characters()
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
    public void A_chest_opens_as_the_one_that_was_shown(string tap)
    {
        // The first one is always common, and brings what the second one needs.
        for (var i = 0; i < 2; i++)
        {
            var shown = ChestsAdapter.ResolvePrize(tap);
            CurrenciesController.AddCurrency(shown, default);

            var rarity = _cards.GetOrGenerateChest(_chests.CurrentPrize!).Rarity;
            Assert.Equal(rarity.Chest, ChestLook.Of(shown.ChestType));
            ClaimAndClose();
        }
    }

    [Fact]
    public void A_chest_is_the_same_after_a_restart_and_is_paid_once()
    {
        Unlock("cubby_char");
        _chests.Open(ChestType.Rare, "test");
        var won = Contents();

        Restart();
        // The one that was won first does not take the place of this one, nor the other way round.
        _chests.Open(ChestType.LegendaryNewChar, "test");
        Assert.Equal(
            CharacterRarityType.Legendary,
            _cards.GetOrGenerateChest(_chests.CurrentPrize!).Rarity
        );
        ClaimAndClose();
        Restart();
        Assert.True(_chests.CheckAndShow());
        Assert.Equal(
            CharacterRarityType.Rare,
            _cards.GetOrGenerateChest(_chests.CurrentPrize!).Rarity
        );
        won = Contents();
        Restart();
        _chests.CheckAndShow();
        Assert.Equal(won, Contents());
        var before = Owned();
        _chests.Claim();
        var after = Owned();
        Assert.NotEqual(before, after);
        _chests.Claim();
        _chests.Close();

        Restart();
        Assert.Equal(after, Owned());
        Assert.False(_chests.CheckAndShow());
        for (var i = 0; i < 2; i++) // the numbers begin anew
            Assert.Equal(CharacterRarityType.Epic, Open(ChestType.Epic).Rarity);

        string Contents() => Json.Serialize(_cards.GetOrGenerateChest(_chests.CurrentPrize!));
    }

    [Fact]
    public void A_saved_chest_does_without_characters_that_are_gone()
    {
        Unlock("cubby_char");
        _chests.Open(ChestType.Common, "test");
        const string key = "PowersChestController.CachedChestJson";
        var saved = TolvaStorage.GetString(key);

        foreach (
            var damaged in (string[])[saved.Replace("cubby_char", "nobody_char"), "{ no chest"]
        )
        {
            TolvaStorage.SetString(key, damaged);
            Restart();
            Assert.True(_chests.CheckAndShow());
            Assert.NotEmpty(_cards.GetOrGenerateChest(_chests.CurrentPrize!).Characters);
            ExpectError("The chest that waits");
        }
    }

    /// <summary>Four common and two rare characters share 65 cards; five slots leave the common ones without any.</summary>
    [Fact]
    public void Cards_are_shared_among_the_characters_of_the_player()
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
    public void No_card_is_lost_on_those_who_have_few_characters()
    {
        Unlock("cubby_char");

        for (var i = 0; i < 50; i++)
        {
            var chest = _cards.GenerateChest(CharacterRarityType.Epic, newChar: false);
            Assert.Equal(
                chest.GetCardCount(tapCount: 5) + 1,
                chest.Characters.Sum(entry => entry.NewCards)
            );
        }
    }

    [Theory]
    [InlineData(CharacterRarityType.Common, 0.06f)]
    [InlineData(CharacterRarityType.Rare, 0.04f)]
    [InlineData(CharacterRarityType.Epic, 0.02f)]
    [InlineData(CharacterRarityType.Legendary, 0)]
    public void Chests_are_as_lucky_as_configured(CharacterRarityType rarity, float rarerByTap)
    {
        Unlock("cubby_char", "hornix_char", "shello_char", "scorcha_char");
        PowersChestOpenModel[] chests =
        [
            .. Enumerable.Range(0, 4000).Select(_ => _cards.GenerateChest(rarity, newChar: false)),
        ];
        var plain = Array.FindAll(chests, chest => !chest.HasNewCharacter);

        Assert.Equal(0.05f, 1 - (float)plain.Length / chests.Length, 0.015f);
        Assert.Equal(
            rarerByTap,
            plain.Average(chest => chest.GetRarity(tapCount: 1) - rarity),
            0.012f
        );
        Assert.All(chests, chest =>
            Assert.Equal(
                chest.GetCardCount(tapCount: 5) + (chest.HasNewCharacter ? 1 : 0),
                chest.Characters.Sum(entry => entry.NewCards)
            )
        );
    }

    [Fact]
    public void Cards_that_nobody_can_use_become_coins()
    {
        Unlock("cubby_char");
        var cubby = _characters.GetCharacterById("cubby_char")!;
        cubby.AddCards(7);
        cubby.AddLevels(99); // these are left over
        Assert.Equal(14, CurrenciesController.GetCurrency(Currency.CO));

        var chest = Open(ChestType.Common);

        var entry = chest.Characters.Single(entry => entry.Character == cubby);
        Assert.Equal(new(Currency.CO, 2 * entry.NewCards), entry.Currency);
        Assert.Equal(0, cubby.CardCount);
        Assert.Equal(14 + 2 * entry.NewCards, CurrenciesController.GetCurrency(Currency.CO));

        // Somebody who was complete before that was paid has some lying around.
        CurrenciesController.SetCurrency(Currency.CO, 0);
        TolvaStorage.SetInt("CharactersDataModel.CharacterCardCount_cubby_char", 9);
        Restart();
        Assert.Equal(18, CurrenciesController.GetCurrency(Currency.CO));
    }

    PowersChestOpenModel Open(ChestType type)
    {
        _chests.Open(type, "test");
        var chest = _cards.GetOrGenerateChest(_chests.CurrentPrize!);
        ClaimAndClose();
        return chest;
    }

    void Unlock(params string[] ids)
    {
        // The first chest is behind the player.
        TolvaStorage.SetInt("PowersChestController.NewCharChestsOpened", 1);
        foreach (var id in ids)
            _characters.GetCharacterById(id)!.AddLevels(1);
    }

    string Owned() =>
        string.Join(
            ", ",
            _characters.GetAllCharacters().Select(c => $"{c.Id} {c.Level} {c.CardCount}")
        );

    void ClaimAndClose()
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
        _ui = UserInterface.AddCanvas("Interface").Object.Add(new UIController());
        StartServices(
            Tolva2.Core.ServiceControllerIds.SceneJourney,
            _ui,
            _cards = new(),
            _chests = new(),
            new EconomyController(),
            new SkinController(),
            _characters = new()
        );
    }
}
