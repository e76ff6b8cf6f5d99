using Newtonsoft.Json.Linq;

namespace Tolva2.Configuration;

public sealed class EconomyMultipliersConfig : FeatureConfig
{
    /// <summary>A list that replaces the one of the game.</summary>
    [JsonText(typeof(JArray))]
    public string MultiplierJson = "";
}
