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
}
