namespace Tolva2.Sdk;

/// <summary>The texts of the game in the player's language.</summary>
[StandIn("the texts of all languages")]
public static class LocalizationManager
{
    static readonly Dictionary<string, string> English = new()
    {
        ["You"] = "You",
        ["Abbreviation_days"] = "d",
        ["Abbreviation_hours"] = "h",
        ["Abbreviation_minutes"] = "m",
        ["Abbreviation_seconds"] = "s",
    };

    public static string GetTranslation(string term) => English.GetValueOrDefault(term, "");
}
