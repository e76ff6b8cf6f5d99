using Newtonsoft.Json;

namespace Tolva2.World;

/// <summary>Upgrade level of a country that the player owns or has owned. Upgraded countries earn more coins.</summary>
[JsonObject(MemberSerialization.OptIn, IsReference = false)]
public sealed class WorldV3CountryUpgradeModel
{
    public const int MaxUpgradeLevel = 5;

    [JsonProperty("uL")]
    public int UpgradeLevel { get; set; }

    public bool IsCompleted => UpgradeLevel >= MaxUpgradeLevel;

    /// <summary>How many other countries the player owned when they got this one. Upgrade prices can depend on it.</summary>
    [JsonProperty("cCC")]
    public int CapturedCountryCount { get; set; }

    [JsonProperty("_cI"), JsonConverter(typeof(WorldAssetConverter))]
    public WorldV3CountryModel? Country { get; set; }
}
