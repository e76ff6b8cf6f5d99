using Newtonsoft.Json;

namespace Tolva2.World;

/// <summary>How far a country was built up.</summary>
[JsonObject(MemberSerialization.OptIn, IsReference = false)]
public sealed class WorldV3CountryUpgradeModel
{
    public const int MaxUpgradeLevel = 5;

    [JsonProperty("uL")]
    public int UpgradeLevel { get; set; }

    public bool IsCompleted => UpgradeLevel >= MaxUpgradeLevel;

    /// <summary>How many countries the player had when this one came.</summary>
    [JsonProperty("cCC")]
    public int CapturedCountryCount { get; set; }

    [JsonProperty("_cI"), JsonConverter(typeof(WorldAssetConverter))]
    public WorldV3CountryModel? Country { get; set; }
}
