using Newtonsoft.Json;

namespace Tolva2.Characters;

/// <summary>Settings of a hero (a character with powers), loaded from characters.json.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CharacterConfig
{
    /// <summary>Unique id. Must not change, because the player's level and cards are saved under it.</summary>
    public string CharacterId { get; init; } = "";

    /// <summary>Ids of the hero's skins. Only the first one is used.</summary>
    public IReadOnlyList<string> CharacterViewIds { get; init; } = [];

    /// <summary>The power that the hero has from the start, then one for each level that unlocks another power.</summary>
    public IReadOnlyList<PowerType> PowerTypes { get; init; } = [];

    public CharacterClassType Class { get; init; }

    public CharacterRarityType Rarity { get; init; }

    /// <summary>
    /// Seconds until the powers are fully charged. If gained land charges them, square world units of land instead.
    /// </summary>
    public float ChargeRequirement { get; init; } = 10;

    /// <summary>How long the powers stay active, in seconds.</summary>
    public float ActiveDuration { get; init; } = 5;

    [JsonIgnore]
    public string SkinId => CharacterViewIds.GetClamped(0, "");
}
