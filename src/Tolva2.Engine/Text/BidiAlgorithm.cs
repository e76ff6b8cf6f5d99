using System.Globalization;

namespace Tolva2.Engine;

/// <summary>
/// Finds the display order of texts that mix left-to-right and right-to-left scripts. Each letter gets a level, which is even for
/// left-to-right and odd for right-to-left text. Text with a higher level is nested in text with a lower one, such as a number in
/// an Arabic sentence.
/// </summary>
static class BidiAlgorithm
{
    const int HighestLevel = 2;

    /// <summary>
    /// Invisible left-to-right character. Punctuation beside it, such as the first slash of a path, follows it.
    /// </summary>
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

    /// <summary>Whether the text has letters of a right-to-left script. Without any, all levels are 0.</summary>
    public static bool HasRightToLeftLetters(ReadOnlySpan<char> text)
    {
        foreach (var letter in text)
            if (GetStrongBidiClass(letter) != BidiClass.Left)
                return true;
        return false;
    }

    /// <summary>Sets the level of each letter of a paragraph: odd for right-to-left text, otherwise even.</summary>
    /// <param name="prefersRightToLeft">Whether a paragraph that mixes both directions starts on the right.</param>
    public static void SetBidiLevels(
        ReadOnlySpan<char> text,
        Span<byte> levels,
        bool prefersRightToLeft
    )
    {
        Span<BidiClass> classes =
            text.Length <= 512 ? stackalloc BidiClass[text.Length] : new BidiClass[text.Length];
        var (hasLeft, hasRight) = (false, false);
        for (var i = 0; i < text.Length; i++)
        {
            classes[i] = GetBidiClass(text[i]);
            hasLeft |= classes[i] == BidiClass.Left;
            hasRight |= classes[i] is BidiClass.Right or BidiClass.ArabicLetter;
        }
        var isRight = hasRight && (prefersRightToLeft || !hasLeft);
        var around = isRight ? BidiClass.Right : BidiClass.Left;
        ResolveDigits(classes, around);
        ResolveBrackets(text, classes, around);
        ResolveNeutrals(classes, around);
        for (var i = 0; i < classes.Length; i++)
            levels[i] = classes[i] switch
            {
                BidiClass.Left => (byte)(isRight ? 2 : 0),
                BidiClass.Right => 1,
                _ => 2,
            };
    }

    /// <summary>Sorts the indices of a line's pieces into the order in which they are shown, from left to right.</summary>
    public static void ReorderVisually(Span<int> order, ReadOnlySpan<TextPiece> pieces)
    {
        for (var level = HighestLevel; level > 0; level--)
        for (var i = 0; i < pieces.Length; i++)
        {
            var start = i;
            while (i < pieces.Length && pieces[i].BidiLevel >= level)
                i++;
            order[start..i].Reverse();
        }
    }

    /// <summary>
    /// Makes signs and separators inside a number a part of the number, and a number that follows a left-to-right word a part of
    /// that word.
    /// </summary>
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

    /// <summary>
    /// Gives both brackets of a pair the same direction. This is the paragraph's direction, unless the text inside the brackets
    /// and the text before them both run the other way.
    /// </summary>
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

    /// <summary>Returns the paragraph's direction if any letter has it, else the opposite one. Null without letters.</summary>
    static BidiClass? FindDirectionWithin(
        ReadOnlySpan<BidiClass> classes,
        BidiClass paragraphDirection
    )
    {
        BidiClass? found = null;
        foreach (var letterClass in classes)
            if (letterClass != BidiClass.Neutral && found != paragraphDirection)
                found = GetDirection(letterClass);
        return found;
    }

    /// <summary>
    /// Gives spaces and punctuation the direction of the text around them. If both sides differ, they get that of the paragraph.
    /// </summary>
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
