namespace Tolva2.Characters;

/// <summary>What a hero is best at, because of its powers. Shown on cards, and used to group the heroes.</summary>
public enum CharacterClassType : byte
{
    None = 0,
    Paint = 1,
    Shield = 2,
    Speed = 3,
    Vision = 4,
}
