using System.Text;

namespace Tolva2.Engine;

/// <summary>A letter after shaping, for a text one unit high.</summary>
readonly record struct ShapedGlyph(int Font, ushort Glyph, float X, float Y, float Advance);

/// <summary>A word or a part of one that is drawn in one direction and never broken.</summary>
sealed record ShapedWord(ShapedGlyph[] Glyphs, float Width, bool IsRightToLeft, bool IsNeutral);

/// <summary>Turns words into glyphs: chooses fonts, joins letters, finds the direction. Known words are remembered.</summary>
static class TextShaper
{
    const int MostKnown = 8192;

    static readonly Dictionary<(string Word, TextWeight Weight), ShapedWord> Known = [];

    public static ShapedWord Shape(string word, TextWeight weight)
    {
        if (Known.TryGetValue((word, weight), out var known))
            return known;
        if (Known.Count >= MostKnown)
            Known.Clear();
        return Known[(word, weight)] = ShapeAnew(word, weight);
    }

    static ShapedWord ShapeAnew(string word, TextWeight weight)
    {
        var glyphs = new List<ShapedGlyph>();
        var isRightToLeft = IsRightToLeft(word);
        var parts = SplitByFont(word, weight);
        if (isRightToLeft)
            parts.Reverse();
        var x = 0f;
        foreach (var (font, text) in parts)
            x = Append(glyphs, font, text, x);
        return new(
            [.. glyphs],
            x,
            isRightToLeft,
            !word.EnumerateRunes().Any(rune => Rune.IsLetterOrDigit(rune))
        );
    }

    static float Append(List<ShapedGlyph> glyphs, int font, string text, float x)
    {
        var shaped = Fonts.Get(font).Shaper.Shape(text, Fonts.Get(font).Sized);
        var first = glyphs.Count;
        for (var i = 0; i < shaped.Codepoints.Length; i++)
        {
            var place = shaped.Points[i];
            var next = i + 1 < shaped.Points.Length ? shaped.Points[i + 1].X : shaped.Width;
            glyphs.Add(
                new(
                    font,
                    (ushort)shaped.Codepoints[i],
                    x + place.X / Fonts.ShapingSize,
                    place.Y / Fonts.ShapingSize,
                    (next - place.X) / Fonts.ShapingSize
                )
            );
        }
        return glyphs.Count == first ? x : x + shaped.Width / Fonts.ShapingSize;
    }

    static List<(int Font, string Text)> SplitByFont(string word, TextWeight weight)
    {
        var parts = new List<(int, string)>();
        var current = new StringBuilder();
        var currentFont = -1;
        foreach (var rune in word.EnumerateRunes())
        {
            // A mark stays with the letter that it belongs to.
            var font = IsMark(rune) && currentFont >= 0 ? currentFont : Fonts.For(rune, weight);
            if (font != currentFont && current.Length > 0)
            {
                parts.Add((currentFont, current.ToString()));
                current.Clear();
            }
            currentFont = font;
            current.Append(rune);
        }
        if (current.Length > 0)
            parts.Add((currentFont, current.ToString()));
        return parts;
    }

    static bool IsMark(Rune rune) =>
        Rune.GetUnicodeCategory(rune)
            is System.Globalization.UnicodeCategory.NonSpacingMark
                or System.Globalization.UnicodeCategory.SpacingCombiningMark
                or System.Globalization.UnicodeCategory.Format;

    public static bool IsRightToLeft(string text)
    {
        foreach (var letter in text)
        {
            if (
                letter
                is >= '\u0590'
                    and <= '\u08FF'
                    or >= '\uFB1D'
                    and <= '\uFDFF'
                    or >= '\uFE70'
                    and <= '\uFEFC'
            )
                return true;
            if (char.IsLetter(letter))
                return false;
        }
        return false;
    }
}
