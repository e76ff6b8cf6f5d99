using Tolva2.Skins;

namespace Tolva2.Characters;

public sealed partial class CharactersManager
{
    /// <summary>
    /// Returns a random hero or classic skin for a bot, or null if none is left. Avoids skins and colours that are already in the
    /// match.
    /// </summary>
    /// <param name="skinsInMatch">Skins of all characters that are in the match already.</param>
    /// <param name="maxBotsInMatch">Highest number of bots in the match. It limits how many of them can be heroes.</param>
    public ICharacterModel? GetRandomBotCharacter(
        IReadOnlyList<SkinModel> skinsInMatch,
        int maxBotsInMatch
    ) =>
        Dice.Game.Chance(0.5f)
            ? PickHeroForBot(skinsInMatch, maxBotsInMatch)
                ?? PickLegacyCharacterForBot(skinsInMatch)
            : PickLegacyCharacterForBot(skinsInMatch)
                ?? PickHeroForBot(skinsInMatch, maxBotsInMatch);

    DummyCharacterModel? PickLegacyCharacterForBot(IReadOnlyList<SkinModel> skinsInMatch) =>
        _skins.Get().GetRandomSkin(skinsInMatch) is { } skin
            ? new(new() { CharacterId = CharactersUtils.LegacyId }, new(), skin, Level: 0)
            : null;

    /// <summary>Returns a random hero, or null if enough bots are heroes. Prefers heroes that the player lacks.</summary>
    DummyCharacterModel? PickHeroForBot(IReadOnlyList<SkinModel> skinsInMatch, int maxBotsInMatch)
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
            && !skinsInMatch.Any(c.Skin.ColourLooksSameAs)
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
