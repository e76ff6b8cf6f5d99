using Tolva2.Skins;

namespace Tolva2.Characters;

public sealed partial class CharactersManager
{
    /// <summary>Whom a bot plays: a character, or a classic skin without powers. Nobody looks like another.</summary>
    /// <param name="skinsInMatch">By all who are in the match.</param>
    /// <param name="maxBots">How many the match has at most.</param>
    public ICharacterModel? GetRandomBotCharacter(
        IReadOnlyList<SkinModel> skinsInMatch,
        int maxBots
    ) =>
        Dice.Game.Chance(0.5f)
            ? PickHeroForBot(skinsInMatch, maxBots) ?? PickLegacyCharacterForBot(skinsInMatch)
            : PickLegacyCharacterForBot(skinsInMatch) ?? PickHeroForBot(skinsInMatch, maxBots);

    DummyCharacterModel? PickLegacyCharacterForBot(IReadOnlyList<SkinModel> skinsInMatch) =>
        _skins.Get().GetRandomSkin(skinsInMatch) is { } skin
            ? new(new() { CharacterId = CharactersUtils.LegacyId }, new(), skin, Level: 0)
            : null;

    /// <summary>At first some that the player does not have yet, then some of the player's; the other bots have no powers.</summary>
    DummyCharacterModel? PickHeroForBot(IReadOnlyList<SkinModel> skinsInMatch, int maxBots)
    {
        var own = _skins.Get().GetCurrentSkin();
        var maxNew = CharactersConfiguration.BotsMaxNonOwnedSkinsDistributionCount;
        var shareWithPowers = 1 - CharactersConfiguration.BotsLegacySkinDistributionPercent;
        var maxOwned = (int)MathF.Round(shareWithPowers * (maxBots - maxNew));
        var shown = _characters.FindAll(c => c.Skin != own && skinsInMatch.Contains(c.Skin));
        var free = _characters.FindAll(c =>
            c != _characters[0]
            && !c.Skin.ColourLooksSimilarTo(own)
            && !skinsInMatch.Any(c.Skin.ColourLooksSameAs)
        );
        var candidates =
            shown.Count(c => !c.IsUnlocked) < maxNew && free.Exists(c => !c.IsUnlocked)
                ? free.FindAll(c => !c.IsUnlocked)
            : shown.Count(c => c.IsUnlocked) < maxOwned ? free.FindAll(c => c.IsUnlocked)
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
