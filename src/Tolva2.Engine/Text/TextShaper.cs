using System.Globalization;
using System.Text;
using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Tolva2.Engine;

/// <summary>A shaped letter, with its position for a font size of 1. Index is the letter's index in its word.</summary>
readonly record struct ShapedGlyph(
    TextFont Font,
    ushort Glyph,
    float X,
    float Y,
    float Advance,
    int Index
);

/// <summary>Converts words to glyphs: chooses the fonts, and joins and orders the letters. The results are cached.</summary>
static class TextShaper
{
    const int MaxCachedWords = 8192;

    /// <summary>One dictionary for each font weight and direction.</summary>
    static readonly Dictionary<string, ShapedGlyph[]>[] CachedWords =
    [
        [],
        [],
        [],
        [],
    ];
    static readonly Buffer Letters = new();

    /// <summary>Returns the glyphs of a word from left to right, even if the word is read from right to left.</summary>
    public static ShapedGlyph[] ShapeWord(
        ReadOnlySpan<char> word,
        FontWeight weight,
        bool isRightToLeft
    )
    {
        var words = CachedWords[(int)weight * 2 + (isRightToLeft ? 1 : 0)];
        var lookup = words.GetAlternateLookup<ReadOnlySpan<char>>();
        if (lookup.TryGetValue(word, out var glyphs))
            return glyphs;
        if (words.Count >= MaxCachedWords)
            words.Clear();
        return lookup[word] = ShapeUncached(word, weight, isRightToLeft);
    }

    public static void ClearCachedWords()
    {
        foreach (var words in CachedWords)
            words.Clear();
    }

    static ShapedGlyph[] ShapeUncached(
        ReadOnlySpan<char> word,
        FontWeight weight,
        bool isRightToLeft
    )
    {
        var parts = SplitByFont(word, weight);
        if (isRightToLeft)
            parts.Reverse();
        var glyphs = new List<ShapedGlyph>();
        foreach (var (font, start, end) in parts)
            AppendGlyphs(glyphs, font, word[start..end], start, isRightToLeft);
        return [.. glyphs];
    }

    static void AppendGlyphs(
        List<ShapedGlyph> glyphs,
        TextFont font,
        ReadOnlySpan<char> text,
        int start,
        bool isRightToLeft
    )
    {
        Letters.ClearContents();
        Letters.AddUtf16(text);
        Letters.GuessSegmentProperties();
        Letters.Direction = isRightToLeft ? Direction.RightToLeft : Direction.LeftToRight;
        font.ShapeLetters(Letters);
        var infos = Letters.GetGlyphInfoSpan();
        var places = Letters.GetGlyphPositionSpan();
        float unit = font.UnitsPerEm;
        for (var i = 0; i < infos.Length; i++)
            glyphs.Add(
                new(
                    font,
                    (ushort)infos[i].Codepoint,
                    places[i].XOffset / unit,
                    places[i].YOffset / unit,
                    places[i].XAdvance / unit,
                    start + (int)infos[i].Cluster
                )
            );
    }

    static List<(TextFont Font, int Start, int End)> SplitByFont(
        ReadOnlySpan<char> word,
        FontWeight weight
    )
    {
        var parts = new List<(TextFont Font, int Start, int End)>();
        var at = 0;
        foreach (var rune in word.EnumerateRunes())
        {
            var end = at + rune.Utf16SequenceLength;
            // A combining mark, such as an accent, uses the font of the letter before it.
            if (
                parts.Count > 0
                && (IsCombiningMark(rune) || parts[^1].Font == Fonts.GetFont(rune, weight))
            )
                parts[^1] = parts[^1] with { End = end };
            else
                parts.Add((Fonts.GetFont(rune, weight), at, end));
            at = end;
        }
        return parts;
    }

    static bool IsCombiningMark(Rune rune) =>
        Rune.GetUnicodeCategory(rune)
            is UnicodeCategory.NonSpacingMark
                or UnicodeCategory.SpacingCombiningMark
                or UnicodeCategory.Format;
}
