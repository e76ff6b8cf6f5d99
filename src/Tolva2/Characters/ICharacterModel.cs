using Tolva2.Skins;

namespace Tolva2.Characters;

/// <summary>Somebody who plays: a character of the player, one of a bot, or a classic skin without powers.</summary>
public interface ICharacterModel
{
    CharacterConfig Config { get; }

    CharacterRarityConfig RarityConfig { get; }

    SkinModel Skin { get; }

    /// <summary>0 for a character that the player does not have yet, and for classic skins.</summary>
    int Level { get; }
}
