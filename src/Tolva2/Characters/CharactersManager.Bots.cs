using Tolva2.Skins;

namespace Tolva2.Characters;

public sealed partial class CharactersManager
{
    /// <summary>Whom a bot plays: a character, or a classic skin without powers. Nobody looks like another.</summary>
    /// <param name="worn">By all who are in the match.</param>
    /// <param name="bots">How many the match has at most.</param>
    public ICharacterModel? GetRandomBotCharacter(IReadOnlyList<SkinModel> worn, int bots) =>
        Dice.Game.Chance(0.5f)
            ? FindCharacter(worn, bots) ?? FindClassicSkin(worn)
            : FindClassicSkin(worn) ?? FindCharacter(worn, bots);

    DummyCharacterModel? FindClassicSkin(IReadOnlyList<SkinModel> worn) =>
        _skins.Get().GetRandomSkin(worn) is { } skin
            ? new(new() { CharacterId = CharactersUtils.LegacyId }, new(), skin, Level: 0)
            : null;

    /// <summary>At first some that the player does not have yet, then some of the player's; the other bots have no powers.</summary>
    DummyCharacterModel? FindCharacter(IReadOnlyList<SkinModel> worn, int bots)
    {
        var own = _skins.Get().GetCurrentSkin();
        var maxNew = CharactersConfiguration.BotsMaxNonOwnedSkinsDistributionCount;
        var shareWithPowers = 1 - CharactersConfiguration.BotsLegacySkinDistributionPercent;
        var maxOwned = (int)MathF.Round(shareWithPowers * (bots - maxNew));
        var shown = _characters.FindAll(c => c.Skin != own && worn.Contains(c.Skin));
        var free = _characters.FindAll(c =>
            c != _characters[0]
            && !c.Skin.ColourLooksSimilarTo(own)
            && !worn.Any(c.Skin.ColourLooksSameAs)
        );
        var candidates =
            shown.Count(c => !c.IsUnlocked) < maxNew && free.Exists(c => !c.IsUnlocked)
                ? free.FindAll(c => !c.IsUnlocked)
            : shown.Count(c => c.IsUnlocked) < maxOwned ? free.FindAll(c => c.IsUnlocked)
            : [];
        return candidates.Count > 0 ? Bot(Dice.Game.Pick(candidates)) : null;
    }

    static DummyCharacterModel Bot(CharacterModel character) =>
        new(
            character.Config,
            character.RarityConfig,
            character.Skin,
            CharactersUtils.GetBiasedRandomLevel(character.RarityConfig.MaxLevel)
        );
}
