namespace Tolva2.Sdk;

/// <summary>What each language is called: by machines in two small letters, and by those who speak it.</summary>
public static class Languages
{
    /// <summary>In the order of their numbers.</summary>
    static readonly (string Code, string Name)[] Table =
    [
        ("en", "English"),
        ("zh", "中文"),
        ("id", "Indonesia"),
        ("ja", "日本語"),
        ("pt", "Português"),
        ("ru", "Русский"),
        ("vi", "Tiếng Việt"),
        ("hi", "हिन्दी"),
        ("es", "Español"),
        ("tr", "Türkçe"),
        ("ar", "العربية"),
        ("de", "Deutsch"),
        ("fr", "Français"),
        ("th", "ไทย"),
        ("it", "Italiano"),
        ("ko", "한국어"),
        ("nl", "Nederlands"),
        ("pl", "Polski"),
    ];

    public static SupportedLanguage? Find(string code) =>
        Array.FindIndex(Table, language => language.Code == code) is var index and >= 0
            ? (SupportedLanguage)index
            : null;

    extension(SupportedLanguage language)
    {
        public string Code => Table[(int)language].Code;
        public string OwnName => Table[(int)language].Name;
    }
}
