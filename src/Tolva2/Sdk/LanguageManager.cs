namespace Tolva2.Sdk;

/// <summary>
/// Chooses the language: the one that the player picked, else that of the machine. One that the machine has no letters for is
/// English meanwhile.
/// </summary>
public sealed class LanguageManager : IService
{
    const string ChoiceKey = "LanguageManager.DebugLanguage";
    const int NoChoice = -1;

    /// <summary>Nothing as long as the machine's language counts.</summary>
    public static SupportedLanguage? ChosenLanguage =>
        TolvaStorage.GetInt(ChoiceKey, NoChoice) is var stored
        && Enum.IsDefined((SupportedLanguage)stored)
            ? (SupportedLanguage)stored
            : null;

    public void OnServiceInitialize()
    {
        Localization.Find = term =>
            LocalizationManager.GetTranslation(term) is { Length: > 0 } words ? words : null;
        if ((ChosenLanguage ?? Languages.Find(SystemLocale.Language)) is not { } language)
        {
            if (SystemLocale.Language != "")
                Log.Warning(
                    $"Language '{SystemLocale.Language}' was not found in localization data"
                );
        }
        else if (!language.HasFont)
            Log.Warning($"No font of this machine can write {language}");
        else
            LocalizationManager.SetLanguage(language);
    }

    public static void Choose(SupportedLanguage language)
    {
        TolvaStorage.SetInt(ChoiceKey, (int)language);
        LocalizationManager.SetLanguage(language);
    }
}
