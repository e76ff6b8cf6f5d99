namespace Tolva2.Configuration;

/// <summary>The countries are conquered in a given order.</summary>
public sealed class WorldFixedOrderConfig() : OptionalFeatureConfig(isEnabled: false)
{
    /// <summary>The map goes to the next country by itself.</summary>
    public bool AutoNavigate = false;

    /// <summary>Country codes; replaces the order that the game knows.</summary>
    [JsonText(typeof(string[]))]
    public string OrderJson = "";
}
