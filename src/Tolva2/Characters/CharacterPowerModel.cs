namespace Tolva2.Characters;

/// <summary>A power of a hero. The level is 0 while the power is locked.</summary>
public readonly record struct CharacterPowerModel(PowerType Type, int Level, int MaxLevel)
{
    public bool IsMaxLevel => Level >= MaxLevel;
}
