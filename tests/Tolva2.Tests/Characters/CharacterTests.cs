using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Powers;
using Tolva2.Skins;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Characters;

public sealed class CharacterTests : GameTest
{
    CharactersManager _characters = null!;
    SkinController _skins = null!;

    public CharacterTests() => Start();

    static IEnumerable<PowerType> Powers => Enum.GetValues<PowerType>().Skip(1);

    CharacterModel Cubby => _characters.GetCharacterById("cubby_char")!;

    [Fact]
    public void Every_power_belongs_to_somebody_and_each_evolution_leaves_room_to_grow()
    {
        var all = _characters.GetAllCharacters();

        Assert.Equal("cubby_char", all[0].Id);
        Assert.Equal(
            Powers,
            all.SelectMany(character => character.Config.PowerTypes).Distinct().Order()
        );
        Assert.All(all, character => Assert.Equal(character.Config.SkinId, character.Skin.Id));
        Assert.All(_characters.CharactersConfiguration.RarityConfigs, row =>
        {
            int[] steps = [1, .. row.EvolutionsLevels, row.MaxLevel + 1];
            Assert.All(steps.Zip(steps.Skip(1)), pair =>
                Assert.True(pair.Second - pair.First >= 2)
            );
        });
        // The first chest holds up to 100 cards.
        Assert.True(Cubby.CardsUntilMaxLevel >= 100);
    }

    [Fact]
    public void Each_power_has_a_class_numbers_and_an_icon() => Assert.All(Powers, power =>
        {
            Assert.NotNull(PowersFactory.CreatePower(power, level: 1));
            // An outline that cannot be drawn makes this fail.
            ServiceController.Get<PowersConfiguration>().GetIcon(power)!.GetRegion();
        });

    [Fact]
    public void Each_level_of_a_power_changes_the_number_that_players_read()
    {
        var powers = _characters.GetAllCharacters().SelectMany(character => character.PowerModels);
        var idle =
            from power in powers.DistinctBy(power => (power.Type, power.MaxLevel))
            from level in Enumerable.Range(1, power.MaxLevel - 1)
            let now = power.GetUpgradeStatValueFormatted(level)
            where now == power.GetUpgradeStatValueFormatted(level + 1)
            select $"{power.Type} {level}: {now}";

        Assert.Empty(idle);
    }

    [Fact]
    public void Bots_play_few_characters_and_nobody_looks_like_another()
    {
        _characters.SelectCharacter(_characters.GetCharacterById("bunbun_char")!);
        _characters.GetCharacterById("hornix_char")!.AddLevels(1);
        _characters.GetCharacterById("paws_char")!.AddLevels(1);
        const int bots = 7;
        var withPowers = 0;
        for (var match = 0; match < 200; match++)
        {
            List<SkinModel> worn = [_skins.GetCurrentSkin()];
            List<ICharacterModel> all = [];
            for (var bot = 0; bot < bots; bot++)
            {
                var character = _characters.GetRandomBotCharacter(worn, bots)!;
                Assert.DoesNotContain(worn, character.Skin.ColourLooksSameAs);
                Assert.False(character.Skin.ColourLooksSimilarTo(worn[0]));
                Assert.NotEqual(Cubby.Config, character.Config);
                worn.Add(character.Skin);
                all.Add(character);
            }
            var powerful = all.FindAll(character => !character.IsLegacy);
            var known = powerful.Count(c =>
                _characters.GetCharacterById(c.Config.CharacterId)!.IsUnlocked
            );
            Assert.InRange(known, 0, 2);
            Assert.InRange(powerful.Count - known, 0, 2);
            withPowers += powerful.Count;
        }
        Assert.InRange(withPowers / 200f, 2, 4);
    }

    [Theory]
    [InlineData(3, "3/0/0", 20, 152)]
    [InlineData(4, "4/0/0", 25, 0)] // the next level is an evolution
    [InlineData(5, "4/1/0", 30, 212)]
    [InlineData(9, "4/5/0", 55, 0)]
    [InlineData(10, "4/5/1", 60, 417)]
    [InlineData(15, "4/5/6", 90, 681)]
    public void Each_power_grows_until_the_next_evolution(
        int level,
        string powers,
        int cards,
        int coins
    )
    {
        SetCoinRewards(("co_07", 100), ("co_47", 10));
        var rarity = new CharacterRarityConfig
        {
            MaxLevel = 15,
            EvolutionsLevels = [5, 10],
            CardsRequiredBase = 2,
            CardsRequiredIncrement = 6,
            CoinsRequiredBaseSinkId = "co_07",
            CoinsRequiredIncrementSinkId = "co_47",
            CoinsCostMultiplier = 1.5f,
        };

        Assert.Equal(
            powers,
            string.Join('/', Enumerable.Range(0, 3).Select(i => rarity.GetPowerLevel(i, level)))
        );
        Assert.Equal(cards, rarity.GetCardRequirement(level));
        Assert.Equal(
            rarity.EvolutionsLevels.Contains(level + 1)
                ? new(Currency.GE, 0)
                : new CurrencyAmount(Currency.CO, coins),
            rarity.GetPrice(level)
        );
    }

    [Fact]
    public void A_level_is_paid_with_cards_and_coins_and_an_evolution_with_gems()
    {
        Cubby.AddLevels(1);
        var price = Cubby.NextUpgrade!.Value;
        _characters.AddCharacterCardCount(Cubby, price.Cards + 500);
        CurrenciesController.SetCurrency(Currency.CO, price.Price.Quantity + 7);

        Assert.True(_characters.HasUpgradeAvailable());
        _characters.UpgradeCharacter(Cubby);

        Assert.Equal((2, 500), (Cubby.Level, Cubby.CardCount));
        Assert.Equal(7, CurrenciesController.GetCurrency(Currency.CO));
        while (!Cubby.NextUpgrade!.Value.IsEvolution)
            Cubby.AddLevels(1);
        var level = Cubby.Level;
        Assert.Equal(Currency.GE, Cubby.NextUpgrade!.Value.Price.Currency);
        _characters.UpgradeCharacter(Cubby);
        ExpectError("not enough resources");
        Assert.Equal((level, 500), (Cubby.Level, Cubby.CardCount));
    }

    [Fact]
    public void The_choice_holds_after_a_restart_until_a_classic_skin_is_put_on()
    {
        var selected = new List<string>();
        EventBus.CharacterSelected += character => selected.Add(character.Id);
        var hornix = _characters.GetCharacterById("hornix_char")!;

        _characters.SelectCharacter(hornix);
        _characters.SelectCharacter(hornix);
        Assert.Equal((1, true), (hornix.Level, hornix.IsNew));
        Assert.Same(hornix, CharactersManager.SelectedHero);
        Assert.Equal("HORNIX", _skins.GetCurrentSkin().Id);

        Restart();
        Assert.Equal("hornix_char", CharactersManager.SelectedHero?.Id);
        _skins.SetCurrentSkin(_skins.GetSkinById("BEE"));
        Assert.Null(CharactersManager.SelectedHero);

        Restart();
        Assert.Equal("BEE", _characters.GetSelectedCharacter().Skin.Id);
        Assert.Single(selected, id => id == "hornix_char");
    }

    [Fact]
    public void One_bad_entry_of_another_roster_leaves_the_others_and_all_that_it_does_not_name()
    {
        var configuration = _characters.CharactersConfiguration;

        configuration.InitializeFromJson(
            """
            { "bmns": 3, "CharacterConfigs": [
                { "id": "cubby_char", "vids": ["CUBBY"], "pt": [12, 17], "c": 1 },
                { "id": "bunbun_char", "vids": ["BUNBUN"], "pt": [7] },
                { "id": "paws_char", "pt": "none" }
            ] }
            """
        );
        ExpectError("paws_char");
        configuration.RemoveInvalidCharacters();
        ExpectError(
            "PowerTypes count mismatch for characterId: bunbun_char. Expected: 2, Actual: 1"
        );

        var left = Assert.Single(configuration.CharacterConfigs);
        Assert.Equal([PowerType.PaintCircle, PowerType.FasterInPaintedTerritory], left.PowerTypes);
        Assert.Equal(
            (4, 3),
            (configuration.RarityConfigs.Count, configuration.BotsMaxNonOwnedSkinsDistributionCount)
        );
    }

    void Restart()
    {
        RestartProgram();
        Start();
    }

    void Start()
    {
        FeatureManager.Configuration.CharacterPowers.Config.IsEnabled = true;
        StartServices(
            new EconomyController(),
            _skins = new(),
            _characters = new(),
            new PowersConfiguration()
        );
    }
}
