using System.Globalization;

namespace Tolva2.Engine;

/// <summary>
/// Finds the order of texts that mix scripts written from the left with scripts written from the right. Letters get levels:
/// even ones run to the right, odd ones to the left, and a higher level stands inside a lower one, as a number does in Arabic.
/// </summary>
static class ReadingOrder
{
    const int HighestLevel = 2;

    /// <summary>Never seen; signs beside it, such as the first one of a path, belong to what is written from the left.</summary>
    const char LeftToRightMark = '\u200E';

    enum Kind : byte
    {
        Left,
        Right,
        ArabicLetter,
        Figure,
        ArabicFigure,
        Sign,
        Currency,
        Separator,
        Mark,
        Neutral,
    }

    /// <summary>Whether any letter is written from the right; a text without them needs no levels.</summary>
    public static bool HasRightToLeft(ReadOnlySpan<char> text)
    {
        foreach (var letter in text)
            if (SideOf(letter) != Kind.Left)
                return true;
        return false;
    }

    /// <summary>Sets the level of each letter of a paragraph.</summary>
    /// <param name="prefersRight">Whether the paragraph runs to the left when it has letters of both kinds.</param>
    public static void SetLevels(ReadOnlySpan<char> text, Span<byte> levels, bool prefersRight)
    {
        Span<Kind> kinds =
            text.Length <= 512 ? stackalloc Kind[text.Length] : new Kind[text.Length];
        var (hasLeft, hasRight) = (false, false);
        for (var i = 0; i < text.Length; i++)
        {
            kinds[i] = KindOf(text[i]);
            hasLeft |= kinds[i] == Kind.Left;
            hasRight |= kinds[i] is Kind.Right or Kind.ArabicLetter;
        }
        var isRight = hasRight && (prefersRight || !hasLeft);
        var around = isRight ? Kind.Right : Kind.Left;
        ResolveFigures(kinds, around);
        ResolveBrackets(text, kinds, around);
        ResolveNeutrals(kinds, around);
        for (var i = 0; i < kinds.Length; i++)
            levels[i] = kinds[i] switch
            {
                Kind.Left => (byte)(isRight ? 2 : 0),
                Kind.Right => 1,
                _ => 2,
            };
    }

    /// <summary>Puts the pieces of a line in the order in which they stand from left to right.</summary>
    public static void Arrange(Span<int> order, ReadOnlySpan<TextPiece> pieces)
    {
        for (var level = HighestLevel; level > 0; level--)
        for (var i = 0; i < pieces.Length; i++)
        {
            var start = i;
            while (i < pieces.Length && pieces[i].Level >= level)
                i++;
            order[start..i].Reverse();
        }
    }

    /// <summary>Signs and separators inside a number belong to it, and a number after a word of the left to that word.</summary>
    static void ResolveFigures(Span<Kind> kinds, Kind around)
    {
        var strong = around;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.Mark)
                kinds[i] = i > 0 ? kinds[i - 1] : around;
            if (kinds[i] is Kind.Left or Kind.Right or Kind.ArabicLetter)
                strong = kinds[i];
            if (kinds[i] == Kind.Figure && strong == Kind.ArabicLetter)
                kinds[i] = Kind.ArabicFigure;
        }
        for (var i = 1; i + 1 < kinds.Length; i++)
            if (
                kinds[i - 1] == kinds[i + 1]
                && (
                    kinds[i - 1] == Kind.Figure && kinds[i] is Kind.Sign or Kind.Separator
                    || kinds[i - 1] == Kind.ArabicFigure && kinds[i] == Kind.Separator
                )
            )
                kinds[i] = kinds[i - 1];
        for (var i = 1; i < kinds.Length; i++)
            if (kinds[i] == Kind.Currency && kinds[i - 1] == Kind.Figure)
                kinds[i] = Kind.Figure;
        for (var i = kinds.Length - 2; i >= 0; i--)
            if (kinds[i] == Kind.Currency && kinds[i + 1] == Kind.Figure)
                kinds[i] = Kind.Figure;

        strong = around;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.ArabicLetter)
                kinds[i] = Kind.Right;
            if (kinds[i] is Kind.Left or Kind.Right)
                strong = kinds[i];
            if (kinds[i] == Kind.Figure && strong == Kind.Left)
                kinds[i] = Kind.Left;
            if (kinds[i] is Kind.Sign or Kind.Currency or Kind.Separator)
                kinds[i] = Kind.Neutral;
        }
    }

    /// <summary>Both brackets of a pair go with the paragraph, or with what stands in and before them.</summary>
    static void ResolveBrackets(ReadOnlySpan<char> text, Span<Kind> kinds, Kind around)
    {
        var before = around;
        for (var i = 0; i < text.Length; i++)
        {
            var end = EndOfBrackets(text, i);
            if (end > 0)
            {
                var inside = SideWithin(kinds[(i + 1)..end], around);
                if (inside is { } side)
                    kinds[i] = kinds[end] = side == before ? side : around;
            }
            if (kinds[i] != Kind.Neutral)
                before = Side(kinds[i]);
        }
    }

    static int EndOfBrackets(ReadOnlySpan<char> text, int start)
    {
        var closing = text[start] switch
        {
            '(' => ')',
            '[' => ']',
            _ => default,
        };
        if (closing == default)
            return -1;
        var depth = 0;
        for (var i = start; i < text.Length; i++)
        {
            if (text[i] == text[start])
                depth++;
            else if (text[i] == closing && --depth == 0)
                return i;
        }
        return -1;
    }

    /// <summary>The paragraph's side when any letter has it, else the other; none without letters.</summary>
    static Kind? SideWithin(ReadOnlySpan<Kind> kinds, Kind around)
    {
        Kind? found = null;
        foreach (var kind in kinds)
            if (kind != Kind.Neutral && found != around)
                found = Side(kind);
        return found;
    }

    /// <summary>Blanks and signs go with what surrounds them, else with the paragraph.</summary>
    static void ResolveNeutrals(Span<Kind> kinds, Kind around)
    {
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] != Kind.Neutral)
                continue;
            var end = i;
            while (end < kinds.Length && kinds[end] == Kind.Neutral)
                end++;
            var before = i == 0 ? around : Side(kinds[i - 1]);
            var after = end == kinds.Length ? around : Side(kinds[end]);
            kinds[i..end].Fill(before == after ? before : around);
            i = end;
        }
    }

    static Kind Side(Kind kind) => kind == Kind.Left ? Kind.Left : Kind.Right;

    static Kind KindOf(char letter) =>
        letter switch
        {
            >= '0' and <= '9' => Kind.Figure,
            >= '\u0660' and <= '\u0669' => Kind.ArabicFigure,
            LeftToRightMark => Kind.Left,
            '+' or '-' => Kind.Sign,
            ',' or '.' or ':' or '/' or '\u00A0' or '\u060C' => Kind.Separator,
            '%' or '#' or '\u00B0' or '\u066A' => Kind.Currency,
            _ => char.GetUnicodeCategory(letter) switch
            {
                UnicodeCategory.CurrencySymbol => Kind.Currency,
                UnicodeCategory.NonSpacingMark => Kind.Mark,
                UnicodeCategory.UppercaseLetter
                or UnicodeCategory.LowercaseLetter
                or UnicodeCategory.TitlecaseLetter
                or UnicodeCategory.ModifierLetter
                or UnicodeCategory.OtherLetter
                or UnicodeCategory.SpacingCombiningMark => SideOf(letter),
                _ => Kind.Neutral,
            },
        };

    static Kind SideOf(char letter) =>
        letter switch
        {
            >= '\u0590' and <= '\u05FF' or >= '\uFB1D' and <= '\uFB4F' => Kind.Right,
            >= '\u0600' and <= '\u08FF' or >= '\uFB50' and <= '\uFEFC' => Kind.ArabicLetter,
            _ => Kind.Left,
        };
}
