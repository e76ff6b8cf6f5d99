using Newtonsoft.Json;

namespace Tolva2.Skins;

/// <summary>The player's outfits, in the format in which they are saved.</summary>
public sealed class CharacterOutfitJsonModel
{
    /// <summary>The worn outfit of each skin, by the skin's id.</summary>
    [JsonProperty("o")]
    public Dictionary<string, CharacterOutfitJsonData> CharacterOutfits { get; } = [];

    /// <summary>Ids of the outfits that the player has, in the order in which they got them. Null before the first one.</summary>
    [JsonProperty("uo")]
    public List<string>? UnlockedOutfits { get; set; }

    [JsonProperty("lo")]
    public string? LastOfferedOutfitId { get; set; }

    /// <summary>Instance id of the last weekly event whose offer was bought or has expired.</summary>
    [JsonProperty("bo")]
    public int LastEndedOfferId { get; set; }
}

/// <summary>The worn outfit of one skin.</summary>
/// <param name="CurrentOutfit">Id of the outfit.</param>
public sealed record CharacterOutfitJsonData([property: JsonProperty("co")] string CurrentOutfit);
