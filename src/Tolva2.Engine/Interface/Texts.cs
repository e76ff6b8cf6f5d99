using System.Globalization;

namespace Tolva2.Engine;

/// <summary>Turns terms into words of the player's language. The game says how.</summary>
public static class Texts
{
    /// <summary>Another language is spoken now.</summary>
    public static event Action? Changed;

    /// <summary>Finds the words for a term; a term that it does not know is shown as it is.</summary>
    public static Func<string, string?> Find { get; set; } = static _ => null;

    /// <summary>
    /// How numbers that a player reads are written. Whatever is stored, logged or sent keeps to the invariant culture.
    /// </summary>
    public static NumberFormatInfo Numbers { get; set; } = NumberFormatInfo.InvariantInfo;

    /// <summary>The words for a term, with the values in place of "{0}", "{1}" and so on.</summary>
    public static string Get(string term, params ReadOnlySpan<object?> values)
    {
        var text = Find(term) ?? term;
        if (values.Length == 0)
            return text;
        try
        {
            return string.Format(Numbers, text, values);
        }
        catch (FormatException e)
        {
            Log.Error($"The text '{term}' has no place for its values", e);
            return text;
        }
    }

    /// <summary>As headlines of the player's language write it: Turkish has two kinds of i.</summary>
    public static string InCapitals(string text) =>
        string.Concat(text.Select(TaggedText.CapitalOf));

    public static void RaiseChanged() => Safely.Raise(Changed);

    internal static void Reset() => Changed = null;
}
