using System.Globalization;
using static Tolva2.Sdk.SupportedLanguage;

namespace Tolva2.Sdk;

/// <summary>Codes, names and number formats of all languages in the game.</summary>
public static class Languages
{
    /// <summary>"Marks" are the decimal separator and the thousands separator, in this order.</summary>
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

        /// <summary>Whether the computer has a font for this language.</summary>
        public bool HasFont => Fonts.CanDisplay(language.NativeName);

        /// <summary>The separators for decimals and thousands, as in 1,234.5 or 1.234,5.</summary>
        public NumberFormatInfo NumberFormat =>
            new()
            {
                NumberDecimalSeparator = Table[language].Marks[..1],
                NumberGroupSeparator = Table[language].Marks[1..],
            };
    }
}
