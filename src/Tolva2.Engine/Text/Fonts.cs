using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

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
    static readonly TextFont[] Own = [new(Load("Heavy.ttf")), new(Load("Bold.ttf"))];
    static readonly List<TextFont> System = [];
    static readonly Dictionary<int, TextFont?> Chosen = [];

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

    internal static bool ReadsFromRight =>
        Language is ['a', 'r', ..] or ['h', 'e', ..] or ['f', 'a', ..];

    /// <summary>Grows when texts that are set already would look different now.</summary>
    internal static int Version { get; private set; }

    /// <summary>The font that draws this letter: our own where it can, else the system's best.</summary>
    internal static TextFont For(Rune letter, TextWeight weight)
    {
        var own = Own[(int)weight];
        if (own.Has(letter))
            return own;
        if (!Chosen.TryGetValue(letter.Value, out var chosen))
            Chosen[letter.Value] = chosen = FindInSystem(letter);
        return chosen ?? own;
    }

    static TextFont? FindInSystem(Rune letter)
    {
        var found = SKFontManager.Default.MatchCharacter(
            "Noto Sans",
            SKFontStyle.Bold,
            [Language],
            letter.Value
        );
        if (found is null)
            return null;
        var font = System.Find(font => font.Name == TextFont.NameOf(found));
        if (font is null)
            System.Add(font = new(found));
        return font;
    }

    static SKTypeface Load(string name)
    {
        using var stream = typeof(Fonts).Assembly.GetManifestResourceStream(name)!;
        return SKTypeface.FromStream(stream);
    }
}

/// <summary>The letters of one file: their outlines, and the rules by which they join.</summary>
sealed class TextFont
{
    readonly SKFont _outlines;
    readonly Font _rules;

    public TextFont(SKTypeface typeface)
    {
        Name = NameOf(typeface);
        _outlines = new(typeface, 1) { Hinting = SKFontHinting.None, LinearMetrics = true };
        using var blob = typeface.OpenStream(out var index).ToHarfBuzzBlob();
        using var face = new Face(blob, index);
        UnitsPerEm = face.UnitsPerEm;
        _rules = new(face);
        _rules.SetScale(UnitsPerEm, UnitsPerEm);
        _rules.SetFunctionsOpenType();
    }

    public string Name { get; }

    public int UnitsPerEm { get; }

    public static string NameOf(SKTypeface typeface) =>
        $"{typeface.FamilyName} {typeface.FontWeight}";

    public bool Has(Rune letter) => _outlines.ContainsGlyph(letter.Value);

    public void Shape(HarfBuzzSharp.Buffer letters) => _rules.Shape(letters);

    /// <summary>The outline of a letter, for a text of this size; none for a blank.</summary>
    public SKPath? Outline(ushort glyph, float size)
    {
        _outlines.Size = size;
        var path = _outlines.GetGlyphPath(glyph);
        return path is null || path.IsEmpty ? null : path;
    }
}
