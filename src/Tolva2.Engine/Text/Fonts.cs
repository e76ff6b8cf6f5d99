using System.Text;
using SkiaSharp;

namespace Tolva2.Engine;

public enum FontWeight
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
    static readonly string[] PreferredFamilies =
    [
        "Noto Sans Arabic",
        "Noto Sans Devanagari",
        "Noto Sans Thai",
        "Noto Sans Hebrew",
    ];

    static readonly TextFont[] Own = [new(Load("Heavy.ttf")), new(Load("Bold.ttf"))];
    static readonly Dictionary<(string Family, FontWeight), TextFont?> FontsByFamily = [];
    static readonly Dictionary<(int Letter, FontWeight), TextFont?> FontsByLetter = [];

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
            FontsByLetter.Clear();
            TextShaper.Forget();
            Version++;
        }
    } = "en";

    /// <summary>Whether lines of the game's language start on the right.</summary>
    public static bool IsRightToLeft => Language is "ar" or "he" or "fa";

    /// <summary>Whether this machine has every letter of the text.</summary>
    public static bool CanDisplay(string text) =>
        text.EnumerateRunes().All(letter => GetFont(letter, FontWeight.Bold).HasGlyph(letter));

    /// <summary>Grows when texts that are set already would look different now.</summary>
    internal static int Version { get; private set; }

    /// <summary>The font that draws this letter: our own where it can, else the system's best.</summary>
    internal static TextFont GetFont(Rune letter, FontWeight weight)
    {
        var own = Own[(int)weight];
        if (own.HasGlyph(letter))
            return own;
        var key = (letter.Value, weight);
        if (!FontsByLetter.TryGetValue(key, out var chosen))
            FontsByLetter[key] = chosen = FindSystemFont(letter, weight);
        return chosen ?? own;
    }

    static TextFont? FindSystemFont(Rune letter, FontWeight weight)
    {
        if (
            GetInstalledFont(EastAsianFontFamily, FontWeight.Bold) is { } dense
            && dense.HasGlyph(letter)
        )
            return dense;
        foreach (var family in PreferredFamilies)
            if (GetInstalledFont(family, weight) is { } companion && companion.HasGlyph(letter))
                return companion;
        var found = SKFontManager.Default.MatchCharacter(
            null,
            SKFontStyle.Bold,
            [Language],
            letter.Value
        );
        return found is null ? null : GetInstalledFont(found.FamilyName, weight);
    }

    static string EastAsianFontFamily =>
        Language switch
        {
            "ja" => "Noto Sans CJK JP",
            "ko" => "Noto Sans CJK KR",
            _ => "Noto Sans CJK SC",
        };

    static TextFont? GetInstalledFont(string family, FontWeight weight)
    {
        if (FontsByFamily.TryGetValue((family, weight), out var font))
            return font;
        var found = SKFontManager.Default.MatchFamily(family, SKFontStyle.Bold);
        font = found is null ? null : new(found, isThickened: weight == FontWeight.Heavy);
        return FontsByFamily[(family, weight)] = font;
    }

    static SKTypeface Load(string name)
    {
        using var stream = typeof(Fonts).Assembly.GetManifestResourceStream(name)!;
        return SKTypeface.FromStream(stream);
    }
}
