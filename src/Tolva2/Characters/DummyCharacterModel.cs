using Tolva2.Skins;

namespace Tolva2.Characters;

/// <summary>The character of a bot, for as long as that bot lives.</summary>
public sealed record DummyCharacterModel(
    CharacterConfig Config,
    CharacterRarityConfig RarityConfig,
    SkinModel Skin,
    int Level
) : ICharacterModel;
