using Newtonsoft.Json.Linq;

namespace Tolva2.Configuration;

public sealed class EconomyBaseConfig : FeatureConfig
{
    /// <summary>Amounts by their identifier, laid over the table of the game.</summary>
    [JsonText(typeof(JObject))]
    public string CurrencyAmountJson = "";
}
