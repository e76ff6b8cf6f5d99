using Newtonsoft.Json;

namespace Tolva2.Journey;

/// <summary>An enemy took a country, and the player has not been told yet.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class JourneyCaptureModel
{
    /// <summary>Its code.</summary>
    [JsonProperty("C")]
    public required string Country { get; init; }

    [JsonProperty("P")]
    public required JourneyProfileModel Profile { get; init; }

    [JsonProperty("D")]
    public required DateTime DateTime { get; init; }
}
