namespace Tolva2.LevelEnd;

/// <summary>A title such as "+40% painted!", divided into two lines so that its number can be much larger than its words.</summary>
/// <param name="Number">The number with the signs around it, such as "+40%".</param>
readonly record struct SplitTitle(string Number, string Words, bool IsNumberFirst)
{
    /// <summary>
    /// Divides a title with one number. Returns null if there are words on both sides of the number, because the title would be
    /// hard to read in two lines.
    /// </summary>
    public static SplitTitle? TryMake(string title)
    {
        var start = title.AsSpan().IndexOfAnyInRange('0', '9');
        if (start < 0)
            return null;
        var end = start;
        while (start > 0 && !IsPartOfWord(title[start - 1]))
            start--;
        while (end < title.Length && !IsPartOfWord(title[end]))
            end++;
        return (start == 0) == (end == title.Length)
            ? null
            : new(title[start..end].Trim(), (title[..start] + title[end..]).Trim(), start == 0);
    }

    /// <summary>Whether a character belongs to a word, as letters and vowel signs do.</summary>
    static bool IsPartOfWord(char character) =>
        !(
            char.IsDigit(character)
            || char.IsWhiteSpace(character)
            || char.IsPunctuation(character)
            || char.IsSymbol(character)
        );
}
