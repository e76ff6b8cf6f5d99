using System.Globalization;
using static Tolva2.Sdk.SupportedLanguage;

namespace Tolva2.Sdk;

/// <summary>
/// What each language is called, by machines in two small letters and by those who speak it, and how it writes numbers.
/// </summary>
public static class Languages
{
    /// <summary>The marks stand before the decimals and between the thousands.</summary>
    static readonly Dictionary<SupportedLanguage, (string Code, string Name, string Marks)> Table =
        new()
        {
            [English] = ("en", "English", ".,"),
            [Chinese] = ("zh", "中文", ".,"),
            [Indonesian] = ("id", "Indonesia", ",."),
            [Japanese] = ("ja", "日本語", ".,"),
            [Portuguese] = ("pt", "Português", ",."),
            [Russian] = ("ru", "Русский", ",\u00A0"),
            [Vietnamese] = ("vi", "Tiếng Việt", ",."),
            [Hindi] = ("hi", "हिन्दी", ".,"),
            [Spanish] = ("es", "Español", ",."),
            [Turkish] = ("tr", "Türkçe", ",."),
            [Arabic] = ("ar", "العربية", ".,"),
            [German] = ("de", "Deutsch", ",."),
            [French] = ("fr", "Français", ",\u00A0"),
            [Thai] = ("th", "ไทย", ".,"),
            [Italian] = ("it", "Italiano", ",."),
            [Korean] = ("ko", "한국어", ".,"),
            [Dutch] = ("nl", "Nederlands", ",."),
            [Polish] = ("pl", "Polski", ",\u00A0"),
        };

    public static SupportedLanguage? Find(string code)
    {
        foreach (var (language, row) in Table)
            if (row.Code == code)
                return language;
        return null;
    }

    extension(SupportedLanguage language)
    {
        public string Code => Table[language].Code;
        public string NativeName => Table[language].Name;

        /// <summary>Whether the machine has a font for it.</summary>
        public bool HasFont => Fonts.CanDisplay(language.NativeName);

        /// <summary>As its readers expect them: 12.5 or 12,5.</summary>
        public NumberFormatInfo NumberFormat =>
            new()
            {
                NumberDecimalSeparator = Table[language].Marks[..1],
                NumberGroupSeparator = Table[language].Marks[1..],
            };
    }
}
