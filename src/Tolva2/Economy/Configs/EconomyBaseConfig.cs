using Newtonsoft.Json.Linq;
using Tolva2.Boot;

namespace Tolva2.Economy;

public sealed class EconomyBaseConfig : FeatureConfig
{
    /// <summary>Amounts by their identifier, laid over the table of the game.</summary>
    [Document(typeof(JObject))]
    public string CurrencyAmountJson = "";
}
