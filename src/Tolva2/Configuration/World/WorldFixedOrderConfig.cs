namespace Tolva2.Configuration;

/// <summary>Gives the countries on the world map a fixed order, so that the player does not choose the next one.</summary>
public sealed class WorldFixedOrderConfig() : OptionalFeatureConfig(isEnabled: false)
{
    /// <summary>Whether the player goes to the next country without clicking on it.</summary>
    public bool AutoNavigate = false;

    /// <summary>JSON list of country codes that replaces data/country-order.json, or an empty string.</summary>
    [JsonText(typeof(string[]))]
    public string OrderJson = "";
}
