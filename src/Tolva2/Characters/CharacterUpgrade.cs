using Tolva2.Sdk;

namespace Tolva2.Characters;

/// <summary>A hero's next level and what it costs. An evolution is a level that unlocks another power.</summary>
public readonly record struct CharacterUpgrade(
    int Level,
    int Cards,
    CurrencyAmount Price,
    bool IsEvolution
)
{
    /// <summary>The kind of payment, for analytics.</summary>
    public Placement Placement =>
        IsEvolution ? Placement.character_evolve : Placement.character_upgrade;
}
