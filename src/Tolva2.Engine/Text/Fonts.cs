using System.Text;
using SkiaSharp;

namespace Tolva2.Engine;

public enum FontWeight
{
    /// <summary>For titles, buttons, numbers and other short texts.</summary>
    Heavy,

    /// <summary>For longer texts, such as explanations.</summary>
    Bold,
}

/// <summary>The game's own fonts, and the system's fonts for scripts that those lack.</summary>
public static class Fonts
{
    /// <summary>System fonts that look good beside the game's own, except those for Chinese, Japanese and Korean.</summary>
    static readonly string[] PreferredFamilies =
    [
        "Noto Sans Arabic",
        "Noto Sans Devanagari",
        "Noto Sans Thai",
        "Noto Sans Hebrew",
    ];

    static readonly TextFont[] GameFonts = [new(Load("Heavy.ttf")), new(Load("Bold.ttf"))];
    static readonly Dictionary<(string Family, FontWeight), TextFont?> FontsByFamily = [];
    static readonly Dictionary<(int Letter, FontWeight), TextFont?> FontsByLetter = [];

    /// <summary>
    /// Code of the game's language, such as "en" or "ja". Chinese, Japanese and Korean draw some letters that they share in
    /// different ways. In lines that mix directions, the language decides where the line starts.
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
            TextShaper.ClearCachedWords();
            Version++;
        }
    } = "en";

    /// <summary>Whether the game's language is written from right to left.</summary>
    public static bool IsRightToLeft => Language is "ar" or "he" or "fa";

    /// <summary>Whether the installed fonts have every letter of the text.</summary>
    public static bool CanDisplay(string text) =>
        text.EnumerateRunes().All(letter => GetFont(letter, FontWeight.Bold).HasGlyph(letter));

    /// <summary>Grows when the language changes, because existing texts must then be laid out again.</summary>
    internal static int Version { get; private set; }

    /// <summary>Returns the font for a letter: the game's own if it has the letter, otherwise a font of the system.</summary>
    internal static TextFont GetFont(Rune letter, FontWeight weight)
    {
        var own = GameFonts[(int)weight];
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
