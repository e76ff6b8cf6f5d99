namespace Tolva2.Sdk;

/// <summary>The texts of the game in the player's language. What a language lacks is said in English.</summary>
public static class LocalizationManager
{
    static readonly Lazy<Dictionary<string, Dictionary<string, string>>> TextsByKey = new(
        LoadTranslations
    );
    static readonly HashSet<string> UnknownKeys = [];

    /// <summary>The terms that somebody has asked for and that have no words.</summary>
    internal static IReadOnlyCollection<string> MissingTranslationKeys => UnknownKeys;

    public static SupportedLanguage CurrentLanguage { get; private set; }

    public static void SetLanguage(SupportedLanguage language)
    {
        CurrentLanguage = language;
        Fonts.Language = language.Code;
        Localization.NumberFormat = language.NumberFormat;
        Localization.RaiseChanged();
    }

    /// <summary>The words for a term; an empty text for one that there are none for, which is a fault of the data.</summary>
    public static string GetTranslation(string translationKey)
    {
        if (Find(translationKey) is { } words)
            return words;
        if (UnknownKeys.Add(translationKey))
            Log.Error($"No text has the term '{translationKey}'");
        return "";
    }

    /// <summary>The words for what may be a term; nothing where it is none.</summary>
    public static string? Find(string translationKey) =>
        TextsByKey.Value.TryGetValue(translationKey, out var words)
            ? LocalizationParametersController.Fill(
                words.GetValueOrDefault(CurrentLanguage.Code) ?? words["en"]
            )
            : null;

    /// <summary>Every term with its words by language. Each room of the game has a file of its own.</summary>
    internal static Dictionary<string, Dictionary<string, string>> LoadTranslations() =>
        Directory
            .GetFiles(DataFiles.GetPath("texts"))
            .AsParallel()
            .SelectMany(DataFiles.Load<Dictionary<string, Dictionary<string, string>>>)
            .ToDictionary();

    /// <summary>Reads them beside the game.</summary>
    internal static Task PreloadTranslations() => Task.Run(static () => TextsByKey.Value);
}
