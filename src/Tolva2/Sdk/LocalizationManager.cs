namespace Tolva2.Sdk;

/// <summary>Texts of the game in the player's language. A text that is not translated appears in English.</summary>
public static class LocalizationManager
{
    static readonly Lazy<Dictionary<string, Dictionary<string, string>>> TextsByKey = new(
        LoadTranslations
    );
    static readonly HashSet<string> UnknownKeys = [];

    /// <summary>Keys that were requested, but have no text in any language.</summary>
    internal static IReadOnlyCollection<string> MissingTranslationKeys => UnknownKeys;

    public static SupportedLanguage CurrentLanguage { get; private set; }

    public static void SetLanguage(SupportedLanguage language)
    {
        CurrentLanguage = language;
        Fonts.Language = language.Code;
        Localization.NumberFormat = language.NumberFormat;
        Localization.RaiseChanged();
    }

    /// <summary>Returns the translated text. If the key is unknown, logs an error and returns an empty text.</summary>
    public static string GetTranslation(string translationKey)
    {
        if (Find(translationKey) is { } words)
            return words;
        if (UnknownKeys.Add(translationKey))
            Log.Error($"No text has the term '{translationKey}'");
        return "";
    }

    /// <summary>Returns the translated text, or null if the key is unknown.</summary>
    public static string? Find(string translationKey) =>
        TextsByKey.Value.TryGetValue(translationKey, out var words)
            ? LocalizationParametersController.ReplacePlaceholders(
                words.GetValueOrDefault(CurrentLanguage.Code) ?? words["en"]
            )
            : null;

    /// <summary>Returns the texts by translation key and language code, from all files in data/texts.</summary>
    internal static Dictionary<string, Dictionary<string, string>> LoadTranslations() =>
        Directory
            .GetFiles(DataFiles.GetPath("texts"))
            .AsParallel()
            .SelectMany(DataFiles.Load<Dictionary<string, Dictionary<string, string>>>)
            .ToDictionary();

    /// <summary>Loads the texts in the background while the game starts.</summary>
    internal static Task PreloadTranslations() => Task.Run(static () => TextsByKey.Value);
}
