namespace Tolva2.Characters;

/// <summary>What a character is best at.</summary>
public enum CharacterClassType : byte
{
    None = 0,
    Paint = 1,
    Shield = 2,
    Speed = 3,
    Vision = 4,
}
