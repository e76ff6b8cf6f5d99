using System.Globalization;

namespace Tolva2.Engine;

/// <summary>
/// Finds the order of texts that mix scripts written from the left with scripts written from the right. Letters get levels:
/// even ones run to the right, odd ones to the left, and a higher level stands inside a lower one, as a number does in Arabic.
/// </summary>
static class BidiAlgorithm
{
    const int HighestLevel = 2;

    /// <summary>Never seen; signs beside it, such as the first one of a path, belong to what is written from the left.</summary>
    const char LeftToRightMark = '\u200E';

    enum Kind : byte
    {
        Left,
        Right,
        ArabicLetter,
        Digit,
        ArabicDigit,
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
    /// <param name="prefersRightToLeft">Whether the paragraph runs to the left when it has letters of both kinds.</param>
    public static void SetBidiLevels(
        ReadOnlySpan<char> text,
        Span<byte> levels,
        bool prefersRightToLeft
    )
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
        var isRight = hasRight && (prefersRightToLeft || !hasLeft);
        var around = isRight ? Kind.Right : Kind.Left;
        ResolveDigits(kinds, around);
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
    public static void ReorderVisually(Span<int> order, ReadOnlySpan<TextPiece> pieces)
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
    static void ResolveDigits(Span<Kind> kinds, Kind paragraphSide)
    {
        var strong = paragraphSide;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.Mark)
                kinds[i] = i > 0 ? kinds[i - 1] : paragraphSide;
            if (kinds[i] is Kind.Left or Kind.Right or Kind.ArabicLetter)
                strong = kinds[i];
            if (kinds[i] == Kind.Digit && strong == Kind.ArabicLetter)
                kinds[i] = Kind.ArabicDigit;
        }
        for (var i = 1; i + 1 < kinds.Length; i++)
            if (
                kinds[i - 1] == kinds[i + 1]
                && (
                    kinds[i - 1] == Kind.Digit && kinds[i] is Kind.Sign or Kind.Separator
                    || kinds[i - 1] == Kind.ArabicDigit && kinds[i] == Kind.Separator
                )
            )
                kinds[i] = kinds[i - 1];
        for (var i = 1; i < kinds.Length; i++)
            if (kinds[i] == Kind.Currency && kinds[i - 1] == Kind.Digit)
                kinds[i] = Kind.Digit;
        for (var i = kinds.Length - 2; i >= 0; i--)
            if (kinds[i] == Kind.Currency && kinds[i + 1] == Kind.Digit)
                kinds[i] = Kind.Digit;

        strong = paragraphSide;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.ArabicLetter)
                kinds[i] = Kind.Right;
            if (kinds[i] is Kind.Left or Kind.Right)
                strong = kinds[i];
            if (kinds[i] == Kind.Digit && strong == Kind.Left)
                kinds[i] = Kind.Left;
            if (kinds[i] is Kind.Sign or Kind.Currency or Kind.Separator)
                kinds[i] = Kind.Neutral;
        }
    }

    /// <summary>Both brackets of a pair go with the paragraph, or with what stands in and before them.</summary>
    static void ResolveBrackets(ReadOnlySpan<char> text, Span<Kind> kinds, Kind paragraphSide)
    {
        var before = paragraphSide;
        for (var i = 0; i < text.Length; i++)
        {
            var end = FindClosingBracket(text, i);
            if (end > 0)
            {
                var inside = FindSideWithin(kinds[(i + 1)..end], paragraphSide);
                if (inside is { } side)
                    kinds[i] = kinds[end] = side == before ? side : paragraphSide;
            }
            if (kinds[i] != Kind.Neutral)
                before = Side(kinds[i]);
        }
    }

    static int FindClosingBracket(ReadOnlySpan<char> text, int start)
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
    static Kind? FindSideWithin(ReadOnlySpan<Kind> kinds, Kind paragraphSide)
    {
        Kind? found = null;
        foreach (var kind in kinds)
            if (kind != Kind.Neutral && found != paragraphSide)
                found = Side(kind);
        return found;
    }

    /// <summary>Blanks and signs go with what surrounds them, else with the paragraph.</summary>
    static void ResolveNeutrals(Span<Kind> kinds, Kind paragraphSide)
    {
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] != Kind.Neutral)
                continue;
            var end = i;
            while (end < kinds.Length && kinds[end] == Kind.Neutral)
                end++;
            var before = i == 0 ? paragraphSide : Side(kinds[i - 1]);
            var after = end == kinds.Length ? paragraphSide : Side(kinds[end]);
            kinds[i..end].Fill(before == after ? before : paragraphSide);
            i = end;
        }
    }

    static Kind Side(Kind kind) => kind == Kind.Left ? Kind.Left : Kind.Right;

    static Kind KindOf(char letter) =>
        letter switch
        {
            >= '0' and <= '9' => Kind.Digit,
            >= '\u0660' and <= '\u0669' => Kind.ArabicDigit,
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
