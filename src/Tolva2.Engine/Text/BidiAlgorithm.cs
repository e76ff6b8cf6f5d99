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

    enum BidiClass : byte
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
    public static bool HasRightToLeftLetters(ReadOnlySpan<char> text)
    {
        foreach (var letter in text)
            if (GetStrongBidiClass(letter) != BidiClass.Left)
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
        Span<BidiClass> kinds =
            text.Length <= 512 ? stackalloc BidiClass[text.Length] : new BidiClass[text.Length];
        var (hasLeft, hasRight) = (false, false);
        for (var i = 0; i < text.Length; i++)
        {
            kinds[i] = GetBidiClass(text[i]);
            hasLeft |= kinds[i] == BidiClass.Left;
            hasRight |= kinds[i] is BidiClass.Right or BidiClass.ArabicLetter;
        }
        var isRight = hasRight && (prefersRightToLeft || !hasLeft);
        var around = isRight ? BidiClass.Right : BidiClass.Left;
        ResolveDigits(kinds, around);
        ResolveBrackets(text, kinds, around);
        ResolveNeutrals(kinds, around);
        for (var i = 0; i < kinds.Length; i++)
            levels[i] = kinds[i] switch
            {
                BidiClass.Left => (byte)(isRight ? 2 : 0),
                BidiClass.Right => 1,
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
    static void ResolveDigits(Span<BidiClass> classes, BidiClass paragraphDirection)
    {
        var strong = paragraphDirection;
        for (var i = 0; i < classes.Length; i++)
        {
            if (classes[i] == BidiClass.Mark)
                classes[i] = i > 0 ? classes[i - 1] : paragraphDirection;
            if (classes[i] is BidiClass.Left or BidiClass.Right or BidiClass.ArabicLetter)
                strong = classes[i];
            if (classes[i] == BidiClass.Digit && strong == BidiClass.ArabicLetter)
                classes[i] = BidiClass.ArabicDigit;
        }
        for (var i = 1; i + 1 < classes.Length; i++)
            if (
                classes[i - 1] == classes[i + 1]
                && (
                    classes[i - 1] == BidiClass.Digit
                        && classes[i] is BidiClass.Sign or BidiClass.Separator
                    || classes[i - 1] == BidiClass.ArabicDigit && classes[i] == BidiClass.Separator
                )
            )
                classes[i] = classes[i - 1];
        for (var i = 1; i < classes.Length; i++)
            if (classes[i] == BidiClass.Currency && classes[i - 1] == BidiClass.Digit)
                classes[i] = BidiClass.Digit;
        for (var i = classes.Length - 2; i >= 0; i--)
            if (classes[i] == BidiClass.Currency && classes[i + 1] == BidiClass.Digit)
                classes[i] = BidiClass.Digit;

        strong = paragraphDirection;
        for (var i = 0; i < classes.Length; i++)
        {
            if (classes[i] == BidiClass.ArabicLetter)
                classes[i] = BidiClass.Right;
            if (classes[i] is BidiClass.Left or BidiClass.Right)
                strong = classes[i];
            if (classes[i] == BidiClass.Digit && strong == BidiClass.Left)
                classes[i] = BidiClass.Left;
            if (classes[i] is BidiClass.Sign or BidiClass.Currency or BidiClass.Separator)
                classes[i] = BidiClass.Neutral;
        }
    }

    /// <summary>Both brackets of a pair go with the paragraph, or with what stands in and before them.</summary>
    static void ResolveBrackets(
        ReadOnlySpan<char> text,
        Span<BidiClass> classes,
        BidiClass paragraphDirection
    )
    {
        var before = paragraphDirection;
        for (var i = 0; i < text.Length; i++)
        {
            var end = FindClosingBracket(text, i);
            if (end > 0)
            {
                var inside = FindDirectionWithin(classes[(i + 1)..end], paragraphDirection);
                if (inside is { } side)
                    classes[i] = classes[end] = side == before ? side : paragraphDirection;
            }
            if (classes[i] != BidiClass.Neutral)
                before = GetDirection(classes[i]);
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
    static BidiClass? FindDirectionWithin(
        ReadOnlySpan<BidiClass> classes,
        BidiClass paragraphDirection
    )
    {
        BidiClass? found = null;
        foreach (var kind in classes)
            if (kind != BidiClass.Neutral && found != paragraphDirection)
                found = GetDirection(kind);
        return found;
    }

    /// <summary>Blanks and signs go with what surrounds them, else with the paragraph.</summary>
    static void ResolveNeutrals(Span<BidiClass> classes, BidiClass paragraphDirection)
    {
        for (var i = 0; i < classes.Length; i++)
        {
            if (classes[i] != BidiClass.Neutral)
                continue;
            var end = i;
            while (end < classes.Length && classes[end] == BidiClass.Neutral)
                end++;
            var before = i == 0 ? paragraphDirection : GetDirection(classes[i - 1]);
            var after = end == classes.Length ? paragraphDirection : GetDirection(classes[end]);
            classes[i..end].Fill(before == after ? before : paragraphDirection);
            i = end;
        }
    }

    static BidiClass GetDirection(BidiClass bidiClass) =>
        bidiClass == BidiClass.Left ? BidiClass.Left : BidiClass.Right;

    static BidiClass GetBidiClass(char letter) =>
        letter switch
        {
            >= '0' and <= '9' => BidiClass.Digit,
            >= '\u0660' and <= '\u0669' => BidiClass.ArabicDigit,
            LeftToRightMark => BidiClass.Left,
            '+' or '-' => BidiClass.Sign,
            ',' or '.' or ':' or '/' or '\u00A0' or '\u060C' => BidiClass.Separator,
            '%' or '#' or '\u00B0' or '\u066A' => BidiClass.Currency,
            _ => char.GetUnicodeCategory(letter) switch
            {
                UnicodeCategory.CurrencySymbol => BidiClass.Currency,
                UnicodeCategory.NonSpacingMark => BidiClass.Mark,
                UnicodeCategory.UppercaseLetter
                or UnicodeCategory.LowercaseLetter
                or UnicodeCategory.TitlecaseLetter
                or UnicodeCategory.ModifierLetter
                or UnicodeCategory.OtherLetter
                or UnicodeCategory.SpacingCombiningMark => GetStrongBidiClass(letter),
                _ => BidiClass.Neutral,
            },
        };

    static BidiClass GetStrongBidiClass(char letter) =>
        letter switch
        {
            >= '\u0590' and <= '\u05FF' or >= '\uFB1D' and <= '\uFB4F' => BidiClass.Right,
            >= '\u0600' and <= '\u08FF' or >= '\uFB50' and <= '\uFEFC' => BidiClass.ArabicLetter,
            _ => BidiClass.Left,
        };
}
