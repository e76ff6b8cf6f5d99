using System.Text;
using SkiaSharp;

namespace Tolva2.Engine;

public enum TextWeight
{
    /// <summary>For everything that a player glances at.</summary>
    Heavy,

    /// <summary>For what is read.</summary>
    Bold,
}

/// <summary>The game's own letters, and the system's for scripts that they lack.</summary>
public static class Fonts
{
    /// <summary>Families that go well with our own letters; others of the system follow when these lack a letter.</summary>
    static readonly string[] Companions =
    [
        "Noto Sans Arabic",
        "Noto Sans Devanagari",
        "Noto Sans Thai",
        "Noto Sans Hebrew",
    ];

    static readonly TextFont[] Own = [new(Load("Heavy.ttf")), new(Load("Bold.ttf"))];
    static readonly Dictionary<(string Family, TextWeight), TextFont?> Installed = [];
    static readonly Dictionary<(int Letter, TextWeight), TextFont?> Chosen = [];

    /// <summary>
    /// Code of the language that the game shows ("en", "ja"). Chinese, Japanese and Korean share letters that each of them
    /// draws in its own way, and a line that mixes directions follows the language.
    /// </summary>
    public static string Language
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Chosen.Clear();
            TextShaper.Forget();
            Version++;
        }
    } = "en";

    /// <summary>Whether lines of the game's language start on the right.</summary>
    public static bool ReadsFromRight => Language is "ar" or "he" or "fa";

    /// <summary>Whether this machine has every letter of the text.</summary>
    public static bool CanWrite(string text) =>
        text.EnumerateRunes().All(letter => For(letter, TextWeight.Bold).Has(letter));

    /// <summary>Grows when texts that are set already would look different now.</summary>
    internal static int Version { get; private set; }

    /// <summary>The font that draws this letter: our own where it can, else the system's best.</summary>
    internal static TextFont For(Rune letter, TextWeight weight)
    {
        var own = Own[(int)weight];
        if (own.Has(letter))
            return own;
        var key = (letter.Value, weight);
        if (!Chosen.TryGetValue(key, out var chosen))
            Chosen[key] = chosen = FindInstalled(letter, weight);
        return chosen ?? own;
    }

    static TextFont? FindInstalled(Rune letter, TextWeight weight)
    {
        if (Family(EastAsianFamily, TextWeight.Bold) is { } dense && dense.Has(letter))
            return dense;
        foreach (var family in Companions)
            if (Family(family, weight) is { } companion && companion.Has(letter))
                return companion;
        var found = SKFontManager.Default.MatchCharacter(
            null,
            SKFontStyle.Bold,
            [Language],
            letter.Value
        );
        return found is null ? null : Family(found.FamilyName, weight);
    }

    static string EastAsianFamily =>
        Language switch
        {
            "ja" => "Noto Sans CJK JP",
            "ko" => "Noto Sans CJK KR",
            _ => "Noto Sans CJK SC",
        };

    static TextFont? Family(string family, TextWeight weight)
    {
        if (Installed.TryGetValue((family, weight), out var font))
            return font;
        var found = SKFontManager.Default.MatchFamily(family, SKFontStyle.Bold);
        font = found is null ? null : new(found, isThickened: weight == TextWeight.Heavy);
        return Installed[(family, weight)] = font;
    }

    static SKTypeface Load(string name)
    {
        using var stream = typeof(Fonts).Assembly.GetManifestResourceStream(name)!;
        return SKTypeface.FromStream(stream);
    }
}
