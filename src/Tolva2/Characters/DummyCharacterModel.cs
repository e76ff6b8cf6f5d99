using Tolva2.Skins;

namespace Tolva2.Characters;

/// <summary>The hero or classic skin of a bot. Unlike the player's heroes, it is never saved.</summary>
public sealed record DummyCharacterModel(
    CharacterConfig Config,
    CharacterRarityConfig RarityConfig,
    SkinModel Skin,
    int Level
) : ICharacterModel;
