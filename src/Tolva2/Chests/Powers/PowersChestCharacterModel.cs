using Newtonsoft.Json;
using Tolva2.Characters;

namespace Tolva2.Chests;

/// <summary>One part of a chest's contents: the cards, or coins instead of cards, that the player gains for one hero.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class PowersChestCharacterModel
{
    public int NewCards { get; set; }

    /// <summary>Number of cards that the hero had before the chest.</summary>
    public int Cards { get; init; }

    /// <summary>Number of cards that the hero needs for the next level, or 0 if there is none.</summary>
    public int RequiredCards { get; init; }

    /// <summary>Whether the chest unlocks this hero.</summary>
    public bool IsNew { get; init; }

    /// <summary>What the player gets instead of cards, if <see cref="IsCurrency"/> is true.</summary>
    public CurrencyAmount Currency { get; set; }

    /// <summary>Whether the player gets coins or gems instead of cards, because the hero needs no more cards.</summary>
    public bool IsCurrency { get; set; }

    public string CharacterId { get; init; } = "";

    /// <summary>Whether the hero is selected for the next matches as soon as the player gets the contents of the chest.</summary>
    public bool AutoEquip { get; init; }

    [JsonIgnore]
    public CharacterModel Character =>
        ServiceController.Get<CharactersManager>().GetCharacterById(CharacterId)!;
}
