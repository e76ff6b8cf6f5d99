namespace Tolva2.Characters;

/// <summary>Rarity of a hero, or of a chest with cards for heroes. The numbers are saved, so they must not change.</summary>
public enum CharacterRarityType : byte
{
    Common = 0,
    Rare = 1,
    Epic = 2,
    Legendary = 3,
}
