using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Skins;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Characters;

public sealed class CharacterTests : GameTest
{
    readonly CharactersManager _characters = new();
    readonly SkinController _skins = new();

    public CharacterTests()
    {
        FeatureManager.Configuration.CharacterPowers.Config.IsEnabled = true;
        Serve(new EconomyController(), _skins, _characters);
    }

    CharacterModel Cubby => _characters.GetCharacterById("cubby_char")!;

    [Fact]
    public void Every_power_belongs_to_somebody_and_each_evolution_leaves_room_to_grow()
    {
        var all = _characters.GetAllCharacters();

        Assert.Equal(16, all.Count);
        Assert.Equal("cubby_char", all[0].Id);
        Assert.Equal(
            Enum.GetValues<PowerType>().Skip(1),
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
        // The first chest holds up to 100 cards, and must not turn into coins.
        Assert.True(Cubby.TotalUpgradeCardsRequired >= 100);
    }

    [Fact]
    public void Bots_play_few_characters_and_nobody_looks_like_another()
    {
        _characters.SelectCharacter(_characters.GetCharacterById("bunbun_char")!);
        _characters.GetCharacterById("hornix_char")!.AddLevel(1);
        _characters.GetCharacterById("sandy_char")!.AddLevel(1);
        const int bots = 7;
        var withPowers = 0;
        for (var match = 0; match < 200; match++)
        {
            List<SkinModel> worn = [_skins.GetCurrentSkin()];
            List<ICharacterModel> all = [];
            for (var bot = 0; bot < bots; bot++)
            {
                var character = _characters.GetRandomBotCharacter(worn, bots)!;
                Assert.DoesNotContain(worn, character.Skin.IsTakenFor);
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
}
