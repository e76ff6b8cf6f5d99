using System.Globalization;

namespace Tolva2.Engine;

/// <summary>Knows where a line may end: at blanks and hyphens, and between the signs of scripts that write without blanks.</summary>
static class LineBreaks
{
    /// <summary>Marks a place inside a word where a line may end; it is never seen.</summary>
    const char Invisible = '\u200B';

    const string NeverFirst =
        "、。，．・：；？！）」』】〉》”’…ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ％,.!?:;)%ะาำๅฯๆ";
    const string NeverLast = "（「『【〈《“‘([¥$€£#";

    /// <summary>Whether a line may end before the letter at this place.</summary>
    public static bool CanBreakBefore(ReadOnlySpan<char> text, int index)
    {
        var (before, after) = (text[index - 1], text[index]);
        if (IsBlank(after) || char.IsLowSurrogate(after))
            return false;
        if (IsBlank(before))
            return !IsSpacedPunctuation(text, index) && !IsOneLetterWord(text, index - 2);
        if (MustStayTogether(before, after) || (IsKatakana(before) && IsKatakana(after)))
            return false;
        if (IsIdeograph(before) || IsIdeograph(after))
            return true;
        if (before is '-' or '–' or '—')
            return index > 1 && char.IsLetter(text[index - 2]) && char.IsLetter(after);
        return IsThaiLeadingVowel(after) && IsThai(before) && !text.Contains(Invisible);
    }

    /// <summary>
    /// Whether a line that may end before this place had better do so than elsewhere. Signs without blanks between them form
    /// phrases, which mostly end with a mark or in hiragana.
    /// </summary>
    public static bool IsPhraseStart(ReadOnlySpan<char> text, int index)
    {
        var (before, after) = (text[index - 1], text[index]);
        return IsBlank(before)
            || char.IsPunctuation(before)
            || (IsHiragana(before) && !IsHiragana(after))
            || !(IsIdeograph(before) || IsIdeograph(after));
    }

    /// <summary>Whether two letters stay on one line even where a word must be torn apart.</summary>
    public static bool MustStayTogether(char before, char after) =>
        NeverFirst.Contains(after) || NeverLast.Contains(before) || IsCombiningMark(after);

    public static bool IsBlank(char letter) => letter is ' ' or '\n' or '\u3000' or Invisible;

    /// <summary>French has a blank before such marks, Russian before a dash; they still belong to what they follow.</summary>
    static bool IsSpacedPunctuation(ReadOnlySpan<char> text, int index)
    {
        var beginsWord = index + 1 < text.Length && char.IsLetterOrDigit(text[index + 1]);
        return !beginsWord && (NeverFirst.Contains(text[index]) || text[index] is '–' or '—');
    }

    /// <summary>Slavic languages take such a word to the next line with what it belongs to; a unit stays with its number.</summary>
    static bool IsOneLetterWord(ReadOnlySpan<char> text, int index) =>
        index > 0
        && char.IsLower(text[index])
        && IsBlank(text[index - 1])
        && !(index > 1 && char.IsDigit(text[index - 2]));

    static bool IsCombiningMark(char letter) =>
        char.GetUnicodeCategory(letter)
            is UnicodeCategory.NonSpacingMark
                or UnicodeCategory.SpacingCombiningMark
                or UnicodeCategory.Format;

    static bool IsIdeograph(char letter) =>
        letter
            is >= '\u2E80'
                and <= '\u9FFF'
                or >= '\uF900'
                and <= '\uFAFF'
                or >= '\uFF01'
                and <= '\uFF60';

    static bool IsHiragana(char letter) => letter is >= '\u3041' and <= '\u309F';

    /// <summary>Borrowed words are written in it, each of them without any other sign.</summary>
    static bool IsKatakana(char letter) => letter is >= '\u30A1' and <= '\u30FC' and not '・';

    static bool IsThai(char letter) => letter is >= '\u0E00' and <= '\u0E7F';

    /// <summary>
    /// Thai writes no blanks between words. These vowels begin a syllable, so a line may end before them when the text does
    /// not mark its words.
    /// </summary>
    static bool IsThaiLeadingVowel(char letter) => letter is >= '\u0E40' and <= '\u0E44';
}
