namespace Tolva2.Characters;

/// <summary>How rare a character is, and a chest with cards. The numbers are part of the saved state.</summary>
public enum CharacterRarityType : byte
{
    Common = 0,
    Rare = 1,
    Epic = 2,
    Legendary = 3,
}
