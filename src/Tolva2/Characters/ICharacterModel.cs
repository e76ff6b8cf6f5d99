using Tolva2.Skins;

namespace Tolva2.Characters;

/// <summary>What a player or bot is in a match: a hero with powers, or a classic skin without powers.</summary>
public interface ICharacterModel
{
    CharacterConfig Config { get; }

    CharacterRarityConfig RarityConfig { get; }

    SkinModel Skin { get; }

    /// <summary>Level of the hero. 0 for classic skins, and for heroes that the player has not unlocked.</summary>
    int Level { get; }
}
