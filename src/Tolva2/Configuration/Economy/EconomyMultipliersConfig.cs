using Newtonsoft.Json.Linq;

namespace Tolva2.Configuration;

public sealed class EconomyMultipliersConfig : FeatureConfig
{
    /// <summary>JSON that replaces the multipliers in data/economy.json, or an empty string.</summary>
    [JsonText(typeof(JArray))]
    public string MultiplierJson = "";
}
