using Newtonsoft.Json;
using Tolva2.Characters;

namespace Tolva2.Chests;

/// <summary>What a chest holds for one character.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class PowersChestCharacterModel
{
    public int NewCards { get; set; }

    /// <summary>Which the player had before.</summary>
    public int Cards { get; init; }

    /// <summary>For its next level.</summary>
    public int RequiredCards { get; init; }

    /// <summary>The player did not have it yet.</summary>
    public bool IsNew { get; init; }

    /// <summary>Given instead of cards that the character cannot use any more.</summary>
    public CurrencyAmount Currency { get; set; }

    public bool IsCurrency { get; set; }

    public string CharacterId { get; init; } = "";

    /// <summary>The player plays it from now on.</summary>
    public bool AutoEquip { get; init; }

    [JsonIgnore]
    public CharacterModel Character =>
        ServiceController.Get<CharactersManager>().GetCharacterById(CharacterId)!;
}
