using Newtonsoft.Json;
using Tolva2.Characters;

namespace Tolva2.Shop;

/// <summary>Cards for one character that the shop gives away or sells.</summary>
public sealed record CharacterCardsOffer
{
    [JsonProperty("_ch")]
    public string CharacterId { get; init; } = "";

    [JsonProperty("_ca")]
    public int CardsCount { get; init; }

    /// <summary>Price in gems, or 0 if the cards are free.</summary>
    [JsonProperty("_co")]
    public int GemsCost { get; init; }

    /// <summary>The character, or null if it no longer exists in this version of the game.</summary>
    [JsonIgnore]
    public CharacterModel? Character =>
        ServiceController.Get<CharactersManager>().GetCharacterById(CharacterId);

    [JsonIgnore]
    public bool CharacterNeedsCards => Character is { CardsUntilMaxLevel: > 0 };
}
