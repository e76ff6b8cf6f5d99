namespace Tolva2.Characters;

/// <summary>A power of a character; level 0 until an evolution brings it.</summary>
public readonly record struct CharacterPowerModel(PowerType Type, int Level, int MaxLevel)
{
    public bool IsMaxLevel => Level >= MaxLevel;
}
