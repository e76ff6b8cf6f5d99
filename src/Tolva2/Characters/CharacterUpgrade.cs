namespace Tolva2.Characters;

/// <summary>The step to the next level: what it asks for, and whether it brings a power.</summary>
public readonly record struct CharacterUpgrade(
    int Level,
    int Cards,
    CurrencyAmount Price,
    bool IsEvolution
);
