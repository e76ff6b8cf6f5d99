namespace Tolva2.Sdk;

/// <summary>The texts of the game in the player's language.</summary>
[StandIn("the texts of all languages")]
public static class LocalizationManager
{
    static readonly Lazy<Dictionary<string, string>> English = new(() =>
        DataFiles.Read<Dictionary<string, string>>("texts/en.json")
    );

    /// <summary>The words for a term; an empty text for one that there are none for.</summary>
    public static string GetTranslation(string term) =>
        LocalizationParametersController.Fill(English.Value.GetValueOrDefault(term, ""));
}
