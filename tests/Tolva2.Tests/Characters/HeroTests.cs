using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Powers;
using Tolva2.Skins;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Characters;

public sealed class HeroTests : GameTest
{
    CharactersManager _characters = null!;
    SkinController _skins = null!;

    public HeroTests() => Start();

    static IEnumerable<PowerType> Powers => Enum.GetValues<PowerType>().Skip(1);

    CharacterModel Cubby => _characters.GetCharacterById("cubby_char")!;

    [Fact]
    public void Every_power_belongs_to_a_hero_and_heroes_evolve_at_most_at_every_second_level()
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
        // The first chest may hold up to 100 cards for this character, and all must be of use.
        Assert.True(Cubby.CardsUntilMaxLevel >= 100);
    }

    [Fact]
    public void Every_power_of_a_hero_has_settings_and_an_icon() => Assert.All(Powers, power =>
        {
            var configuration = ServiceController.Get<PowersConfiguration>();
            Assert.NotNull(configuration.GetSettings(power, level: 1));
            // Throws an exception if the icon cannot be drawn.
            configuration.GetIcon(power)!.GetRegion();
        });

    [Fact]
    public void Each_new_level_of_a_power_changes_the_value_that_players_see_for_that_power()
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
    public void At_most_4_of_7_bots_are_heroes_and_no_two_characters_in_a_match_look_alike()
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
    [InlineData(4, "4/0/0", 25, 0)] // level 5 is an evolution, which costs no coins
    [InlineData(5, "4/1/0", 30, 212)]
    [InlineData(9, "4/5/0", 55, 0)]
    [InlineData(10, "4/5/1", 60, 417)]
    [InlineData(15, "4/5/6", 90, 681)]
    public void Only_the_newest_power_of_a_hero_gains_levels_and_each_level_costs_more_cards(
        int level,
        string powerLevels,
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
            powerLevels,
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
    public void A_new_level_of_a_hero_costs_cards_and_coins_but_an_evolution_costs_gems()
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
    public void The_selected_hero_is_kept_after_a_restart_until_the_player_wears_a_skin_without_powers()
    {
        var selected = new List<string>();
        EventBus.CharacterSelected += character => selected.Add(character.Id);
        var hornix = _characters.GetCharacterById("hornix_char")!;

        _characters.SelectCharacter(hornix);
        _characters.SelectCharacter(hornix);
        Assert.Equal((1, true), (hornix.Level, hornix.IsNew));
        Assert.Same(hornix, CharactersManager.SelectedHero);
        Assert.Equal("HORNIX", _skins.GetCurrentSkin().Id);

        RestartGame();
        Assert.Equal("hornix_char", CharactersManager.SelectedHero?.Id);
        _skins.SetCurrentSkin(_skins.GetSkinById("BEE"));
        Assert.Null(CharactersManager.SelectedHero);

        RestartGame();
        Assert.Equal("BEE", _characters.GetSelectedCharacter().Skin.Id);
        Assert.Single(selected, id => id == "hornix_char");
    }

    [Fact]
    public void A_hero_with_an_invalid_configuration_is_left_out_and_the_other_heroes_are_loaded()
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

    void RestartGame()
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
