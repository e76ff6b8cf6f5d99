using System.Globalization;

namespace Tolva2.Sdk;

/// <summary>
/// What each language is called, by machines in two small letters and by those who speak it, and how it writes numbers.
/// </summary>
public static class Languages
{
    /// <summary>In the order of their numbers. The marks stand before the decimals and between the thousands.</summary>
    static readonly (string Code, string Name, string Marks)[] Table =
    [
        ("en", "English", ".,"),
        ("zh", "中文", ".,"),
        ("id", "Indonesia", ",."),
        ("ja", "日本語", ".,"),
        ("pt", "Português", ",."),
        ("ru", "Русский", ",\u00A0"),
        ("vi", "Tiếng Việt", ",."),
        ("hi", "हिन्दी", ".,"),
        ("es", "Español", ",."),
        ("tr", "Türkçe", ",."),
        ("ar", "العربية", ".,"),
        ("de", "Deutsch", ",."),
        ("fr", "Français", ",\u00A0"),
        ("th", "ไทย", ".,"),
        ("it", "Italiano", ",."),
        ("ko", "한국어", ".,"),
        ("nl", "Nederlands", ",."),
        ("pl", "Polski", ",\u00A0"),
    ];

    public static SupportedLanguage? Find(string code) =>
        Array.FindIndex(Table, language => language.Code == code) is var index and >= 0
            ? (SupportedLanguage)index
            : null;

    extension(SupportedLanguage language)
    {
        public string Code => Table[(int)language].Code;
        public string OwnName => Table[(int)language].Name;

        /// <summary>Whether the machine has a font for it.</summary>
        public bool CanBeWritten => Fonts.CanWrite(language.OwnName);

        /// <summary>As its readers expect them: 12.5 or 12,5.</summary>
        public NumberFormatInfo Numbers =>
            new()
            {
                NumberDecimalSeparator = Table[(int)language].Marks[..1],
                NumberGroupSeparator = Table[(int)language].Marks[1..],
            };
    }
}
