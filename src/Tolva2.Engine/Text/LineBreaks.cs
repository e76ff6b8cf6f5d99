using System.Globalization;

namespace Tolva2.Engine;

/// <summary>Decides where a line may end: at spaces and hyphens, and between the letters of scripts without spaces.</summary>
static class LineBreaks
{
    /// <summary>The zero-width space. It marks a place inside a word where a line may end.</summary>
    const char ZeroWidthSpace = '\u200B';

    /// <summary>Number of letters that a line needs at its start if a hyphen ends the line before it.</summary>
    const int MinLettersAfterHyphen = 4;

    /// <summary>Characters with which a line must not start.</summary>
    const string NeverFirst =
        "、。，．・：；？！）」』】〉》”’…ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ％,.!?:;)%ะาำๅฯๆ";

    /// <summary>Characters with which a line must not end.</summary>
    const string NeverLast = "（「『【〈《“‘([¥$€£#";

    /// <summary>Whether a line may end before the letter at this index.</summary>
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
            return index > 1
                && char.IsLetter(text[index - 2])
                && CountLetters(text[index..]) >= MinLettersAfterHyphen;
        return IsThaiLeadingVowel(after) && IsThai(before) && !text.Contains(ZeroWidthSpace);
    }

    /// <summary>
    /// Whether a new phrase starts at this index, so that a line break reads well there. In scripts without spaces, phrases
    /// mostly end with punctuation or in hiragana.
    /// </summary>
    public static bool IsPhraseStart(ReadOnlySpan<char> text, int index)
    {
        var (before, after) = (text[index - 1], text[index]);
        return IsBlank(before)
            || char.IsPunctuation(before)
            || (IsHiragana(before) && !IsHiragana(after))
            || !(IsIdeograph(before) || IsIdeograph(after));
    }

    /// <summary>Whether two letters stay on one line, even if a long word must be split.</summary>
    public static bool MustStayTogether(char before, char after) =>
        NeverFirst.Contains(after) || NeverLast.Contains(before) || IsCombiningMark(after);

    public static bool IsBlank(char letter) => letter is ' ' or '\n' or '\u3000' or ZeroWidthSpace;

    /// <summary>
    /// Whether the letter is punctuation that follows a space, such as "!" in French or a dash in Russian. It must stay on the
    /// line of the word before it.
    /// </summary>
    static bool IsSpacedPunctuation(ReadOnlySpan<char> text, int index)
    {
        var beginsWord = index + 1 < text.Length && char.IsLetterOrDigit(text[index + 1]);
        return !beginsWord && (NeverFirst.Contains(text[index]) || text[index] is '–' or '—');
    }

    /// <summary>
    /// Whether the letter is a word of its own, as in Slavic languages. A line must not end after such a word. A unit after a
    /// number, as in "5 m", does not count.
    /// </summary>
    static bool IsOneLetterWord(ReadOnlySpan<char> text, int index) =>
        index > 0
        && char.IsLower(text[index])
        && IsBlank(text[index - 1])
        && !(index > 1 && char.IsDigit(text[index - 2]));

    /// <summary>Returns the number of letters with which the text begins. Marks on them count too, such as Thai vowels.</summary>
    static int CountLetters(ReadOnlySpan<char> text)
    {
        var count = 0;
        while (count < text.Length && (char.IsLetter(text[count]) || IsCombiningMark(text[count])))
            count++;
        return count;
    }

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

    /// <summary>Whether the letter is katakana, the Japanese script for foreign words. Lines do not end inside them.</summary>
    static bool IsKatakana(char letter) => letter is >= '\u30A1' and <= '\u30FC' and not '・';

    static bool IsThai(char letter) => letter is >= '\u0E00' and <= '\u0E7F';

    /// <summary>
    /// Whether the letter is a Thai vowel that begins a syllable. Thai has no spaces between words, so a line may end before such
    /// a vowel if the text does not mark its words.
    /// </summary>
    static bool IsThaiLeadingVowel(char letter) => letter is >= '\u0E40' and <= '\u0E44';
}
