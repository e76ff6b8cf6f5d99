using Newtonsoft.Json;

namespace Tolva2.Skins;

/// <summary>The outfits of the player, as they are saved.</summary>
public sealed class CharacterOutfitJsonModel
{
    /// <summary>What each skin wears, by its id.</summary>
    [JsonProperty("o")]
    public Dictionary<string, CharacterOutfitJsonData> CharacterOutfits { get; } = [];

    /// <summary>In the order in which they were bought; nothing before the first one.</summary>
    [JsonProperty("uo")]
    public List<string>? UnlockedOutfits { get; set; }

    [JsonProperty("lo")]
    public string? LastOfferedOutfitId { get; set; }

    /// <summary>The offer that was bought, or ran out, last.</summary>
    [JsonProperty("bo")]
    public int LastEndedOfferId { get; set; }
}

/// <summary>What a skin wears.</summary>
/// <param name="CurrentOutfit">The id of the outfit.</param>
public sealed record CharacterOutfitJsonData([property: JsonProperty("co")] string CurrentOutfit);
