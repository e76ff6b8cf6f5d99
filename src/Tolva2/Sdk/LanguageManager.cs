namespace Tolva2.Sdk;

/// <summary>
/// Sets the language when the game starts: the one that the player has chosen, or else that of the computer. If the computer has
/// no font for that language, the game is in English.
/// </summary>
public sealed class LanguageManager : IService
{
    const string ChoiceKey = "LanguageManager.DebugLanguage";
    const int NoLanguageChosen = -1;

    /// <summary>The language that the player has chosen, or null to use that of the computer.</summary>
    public static SupportedLanguage? ChosenLanguage =>
        TolvaStorage.GetInt(ChoiceKey, NoLanguageChosen) is var stored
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
