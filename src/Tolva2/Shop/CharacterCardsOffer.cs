using Newtonsoft.Json;
using Tolva2.Characters;

namespace Tolva2.Shop;

/// <summary>Cards of one character, as a gift or for gems.</summary>
public sealed record CharacterCardsOffer
{
    [JsonProperty("_ch")]
    public string CharacterId { get; init; } = "";

    [JsonProperty("_ca")]
    public int CardsCount { get; init; }

    /// <summary>0 for a gift.</summary>
    [JsonProperty("_co")]
    public int GemsCost { get; init; }

    /// <summary>Nobody, where the roster has changed since.</summary>
    [JsonIgnore]
    public CharacterModel? Character =>
        ServiceController.Get<CharactersManager>().GetCharacterById(CharacterId);

    /// <summary>The character still needs some.</summary>
    [JsonIgnore]
    public bool CharacterNeedsCards => Character is { CardsUntilMaxLevel: > 0 };
}
