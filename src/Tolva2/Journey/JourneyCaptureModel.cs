using Newtonsoft.Json;

namespace Tolva2.Journey;

/// <summary>A country that an opponent took from the player. It is saved until the player has seen the attack.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class JourneyCaptureModel
{
    /// <summary>Code of the country.</summary>
    [JsonProperty("C")]
    public required string Country { get; init; }

    [JsonProperty("P")]
    public required JourneyProfileModel Profile { get; init; }

    [JsonProperty("D")]
    public required DateTime DateTime { get; init; }
}
