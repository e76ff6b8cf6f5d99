namespace Tolva2.Characters;

public enum CharacterRarityType
{
    Common = 0,
    Rare = 1,
    Epic = 2,
    Legendary = 3,
}

/// <summary>A character with its level and cards.</summary>
[StandIn("the characters")]
public sealed class CharacterModel
{
    public string Id => "";

    public CharacterRarityType Rarity => CharacterRarityType.Common;

    public int Level => 0;

    /// <summary>The level of each power by its name.</summary>
    public Dictionary<string, int> PowerLevels { get; } = [];
}
