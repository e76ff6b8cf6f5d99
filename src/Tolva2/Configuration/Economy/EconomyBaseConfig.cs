using Newtonsoft.Json.Linq;

namespace Tolva2.Configuration;

public sealed class EconomyBaseConfig : FeatureConfig
{
    /// <summary>JSON with amounts by ID that override those in data/economy.json, or an empty string.</summary>
    [JsonText(typeof(JObject))]
    public string CurrencyAmountJson = "";
}
