using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Characters;

public sealed partial class CharactersManager
{
    /// <summary>
    /// Returns a random hero or classic skin for a bot, or null if none is left. Avoids skins and colours that are already in the
    /// match.
    /// </summary>
    /// <param name="skinsInMatch">Skins of all characters that are in the match already, the nearest first.</param>
    /// <param name="maxBotsInMatch">Highest number of bots in the match. It limits how many of them can be heroes.</param>
    /// <param name="ground">Colour of the ground, from which the bot's land must stand out. Null if skins do not colour land.</param>
    public ICharacterModel? GetRandomBotCharacter(
        IReadOnlyList<SkinModel> skinsInMatch,
        int maxBotsInMatch,
        Colour? ground = null
    ) =>
        Dice.Game.Chance(0.5f)
            ? PickHeroForBot(skinsInMatch, maxBotsInMatch, ground)
                ?? PickLegacyCharacterForBot(skinsInMatch, ground)
            : PickLegacyCharacterForBot(skinsInMatch, ground)
                ?? PickHeroForBot(skinsInMatch, maxBotsInMatch, ground);

    DummyCharacterModel? PickLegacyCharacterForBot(
        IReadOnlyList<SkinModel> skinsInMatch,
        Colour? ground
    ) =>
        _skins.Get().GetRandomSkin(skinsInMatch, ground) is { } skin
            ? new(new() { CharacterId = CharactersUtils.LegacyId }, new(), skin, Level: 0)
            : null;

    /// <summary>
    /// Returns a random hero, or null if enough bots are heroes or the land of every hero looks like somebody else's. Prefers heroes
    /// that the player lacks.
    /// </summary>
    DummyCharacterModel? PickHeroForBot(
        IReadOnlyList<SkinModel> skinsInMatch,
        int maxBotsInMatch,
        Colour? ground
    )
    {
        var playerSkin = _skins.Get().GetCurrentSkin();
        var maxNew = CharactersConfiguration.BotsMaxNonOwnedSkinsDistributionCount;
        var shareWithPowers = 1 - CharactersConfiguration.BotsLegacySkinDistributionPercent;
        var maxOwned = (int)MathF.Round(shareWithPowers * (maxBotsInMatch - maxNew));
        var heroesInMatch = _characters.FindAll(c =>
            c.Skin != playerSkin && skinsInMatch.Contains(c.Skin)
        );
        var availableHeroes = _characters.FindAll(c =>
            c != _characters[0]
            && !c.Skin.ColourLooksSimilarTo(playerSkin)
            && (ground is not { } top || c.Skin.StandsOutFromGround(top))
            && !skinsInMatch.Contains(c.Skin)
            && !skinsInMatch.Any(worn => BotSkinPicker.IsEasyToConfuse(c.Skin, worn))
            && !BotSkinPicker.IsExtraVioletOrPink(c.Skin, skinsInMatch)
        );
        var candidates =
            heroesInMatch.Count(c => !c.IsUnlocked) < maxNew
            && availableHeroes.Exists(c => !c.IsUnlocked)
                ? availableHeroes.FindAll(c => !c.IsUnlocked)
            : heroesInMatch.Count(c => c.IsUnlocked) < maxOwned
                ? availableHeroes.FindAll(c => c.IsUnlocked)
            : [];
        return candidates.Count > 0 ? MakeBotCharacter(Dice.Game.Pick(candidates)) : null;
    }

    static DummyCharacterModel MakeBotCharacter(CharacterModel character) =>
        new(
            character.Config,
            character.RarityConfig,
            character.Skin,
            CharactersUtils.GetBiasedRandomLevel(character.RarityConfig.MaxLevel)
        );
}
