using System.Globalization;

namespace Tolva2.Engine;

/// <summary>
/// Returns texts in the player's language. Each text has a translation key, which is the same in all languages.
/// </summary>
public static class Localization
{
    /// <summary>Raised after the language has changed.</summary>
    public static event Action? Changed;

    /// <summary>Returns the translation for a key, or null if the key is unknown. The game sets this function.</summary>
    public static Func<string, string?> Find { get; set; } = static _ => null;

    /// <summary>Format of numbers that the player reads. Saved or logged numbers use the invariant culture instead.</summary>
    public static NumberFormatInfo NumberFormat { get; set; } = NumberFormatInfo.InvariantInfo;

    /// <summary>Returns the translation for a key, with the values in place of "{0}", "{1}" and so on.</summary>
    public static string Get(string translationKey, params ReadOnlySpan<object?> values)
    {
        var text = Find(translationKey) ?? translationKey;
        if (values.Length == 0)
            return text;
        try
        {
            return string.Format(NumberFormat, text, values);
        }
        catch (FormatException e)
        {
            Log.Error($"The placeholders in the text '{translationKey}' do not fit its values", e);
            return text;
        }
    }

    /// <summary>Returns a text in capital letters by the rules of the player's language: in Turkish, i becomes İ.</summary>
    public static string ToUpper(string text) => string.Concat(text.Select(MarkupText.ToUpper));

    public static void RaiseChanged() => Safely.Raise(Changed);

    internal static void Reset() => Changed = null;
}
