namespace Tolva2.Characters;

/// <summary>A hero's next level and what it costs. An evolution is a level that unlocks another power.</summary>
public readonly record struct CharacterUpgrade(
    int Level,
    int Cards,
    CurrencyAmount Price,
    bool IsEvolution
);
