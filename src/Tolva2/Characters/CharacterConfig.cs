using Newtonsoft.Json;

namespace Tolva2.Characters;

/// <summary>Who a character is: a row of the roster.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CharacterConfig
{
    /// <summary>Also the end of the keys under which its state is stored.</summary>
    public string CharacterId { get; init; } = "";

    /// <summary>The first one is the id of its skin.</summary>
    public IReadOnlyList<string> CharacterViewIds { get; init; } = [];

    /// <summary>The power that it has from the start, then one for each evolution.</summary>
    public IReadOnlyList<PowerType> PowerTypes { get; init; } = [];

    public CharacterClassType Class { get; init; }

    public CharacterRarityType Rarity { get; init; }

    /// <summary>How much it must gather before its powers are ready.</summary>
    public float ChargeRequirement { get; init; } = 10;

    /// <summary>Seconds for which its powers last.</summary>
    public float ActiveDuration { get; init; } = 5;

    [JsonIgnore]
    public string SkinId => CharacterViewIds.GetClamped(0, "");
}
