namespace Tolva2.Sdk;

/// <summary>The texts of the game in the player's language. What a language lacks is said in English.</summary>
public static class LocalizationManager
{
    static readonly Lazy<Dictionary<string, Dictionary<string, string>>> Rows = new(ReadRows);
    static readonly HashSet<string> Unknown = [];

    /// <summary>The terms that somebody has asked for and that have no words.</summary>
    internal static IReadOnlyCollection<string> TermsWithoutWords => Unknown;

    public static SupportedLanguage CurrentLanguage { get; private set; }

    public static void SetLanguage(SupportedLanguage language)
    {
        CurrentLanguage = language;
        Fonts.Language = language.Code;
        Localization.NumberFormat = language.Numbers;
        Localization.RaiseChanged();
    }

    /// <summary>The words for a term; an empty text for one that there are none for, which is a fault of the data.</summary>
    public static string GetTranslation(string term)
    {
        if (Find(term) is { } words)
            return words;
        if (Unknown.Add(term))
            Log.Error($"No text has the term '{term}'");
        return "";
    }

    /// <summary>The words for what may be a term; nothing where it is none.</summary>
    public static string? Find(string term) =>
        Rows.Value.TryGetValue(term, out var words)
            ? LocalizationParametersController.Fill(
                words.GetValueOrDefault(CurrentLanguage.Code) ?? words["en"]
            )
            : null;

    /// <summary>Every term with its words by language. Each room of the game has a file of its own.</summary>
    internal static Dictionary<string, Dictionary<string, string>> ReadRows() =>
        Directory
            .GetFiles(DataFiles.GetPath("texts"))
            .AsParallel()
            .SelectMany(DataFiles.Load<Dictionary<string, Dictionary<string, string>>>)
            .ToDictionary();

    /// <summary>Reads them beside the game.</summary>
    internal static Task ReadAhead() => Task.Run(static () => Rows.Value);
}
