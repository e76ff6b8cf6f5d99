using Newtonsoft.Json.Linq;
using Tolva2.Boot;

namespace Tolva2.Economy;

public sealed class EconomyMultipliersConfig : FeatureConfig
{
    /// <summary>A list that replaces the one of the game.</summary>
    [Document(typeof(JArray))]
    public string MultiplierJson = "";
}
