namespace Tolva2.Sdk;

/// <summary>The texts of the game in the player's language. What a language lacks is said in English.</summary>
public static class LocalizationManager
{
    static readonly Lazy<Dictionary<string, string>> English = new(() =>
        Read(SupportedLanguage.English)
    );

    static Dictionary<string, string>? _words;

    public static SupportedLanguage CurrentLanguage { get; private set; }

    public static void SetLanguage(SupportedLanguage language)
    {
        _words = Read(language);
        CurrentLanguage = language;
        Fonts.Language = language.Code;
        Texts.RaiseChanged();
    }

    /// <summary>The words for a term; an empty text for one that there are none for.</summary>
    public static string GetTranslation(string term) =>
        LocalizationParametersController.Fill(
            _words?.GetValueOrDefault(term) ?? English.Value.GetValueOrDefault(term, "")
        );

    static Dictionary<string, string> Read(SupportedLanguage language) =>
        DataFiles.Read<Dictionary<string, string>>($"texts/{language.Code}.json");
}
