using System.Globalization;
using System.Text;

namespace Tolva2.Engine;

/// <summary>
/// Cuts a text where a line may end: at spaces, and between the signs of scripts that write without them. Direction changes
/// inside a word cut it too, since each part is shaped by itself.
/// </summary>
static class WordBreaks
{
    const string NeverFirst =
        "、。，．・：；？！）」』】〉》”’%٪…ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ,.!?:;)";
    const string NeverLast = "（「『【〈《“‘([¥$€";

    public static IEnumerable<string> Split(string text)
    {
        var word = new StringBuilder();
        var previous = default(Rune);
        foreach (var rune in text.EnumerateRunes())
        {
            if (word.Length > 0 && IsBreak(previous, rune))
            {
                yield return word.ToString();
                word.Clear();
            }
            word.Append(rune);
            previous = rune;
        }
        if (word.Length > 0)
            yield return word.ToString();
    }

    static bool IsBreak(Rune before, Rune after)
    {
        if (before.Value is '\n' or ' ' || after.Value is '\n' or ' ')
            return true;
        if (NeverFirst.Contains(after.ToString()) || NeverLast.Contains(before.ToString()))
            return false;
        if (IsIdeograph(before) || IsIdeograph(after))
            return true;
        if (IsThai(before) && IsThai(after))
            return IsThaiLeadingVowel(after);
        return IsRightToLeft(before) != IsRightToLeft(after)
            && Rune.IsLetterOrDigit(before)
            && Rune.IsLetterOrDigit(after);
    }

    static bool IsIdeograph(Rune rune) =>
        rune.Value is >= 0x2E80 and <= 0x9FFF or >= 0xF900 and <= 0xFAFF or >= 0x20000;

    static bool IsThai(Rune rune) => rune.Value is >= 0x0E00 and <= 0x0E7F;

    /// <summary>These vowels begin a syllable, so a Thai line may end before them.</summary>
    static bool IsThaiLeadingVowel(Rune rune) => rune.Value is >= 0x0E40 and <= 0x0E44;

    static bool IsRightToLeft(Rune rune) =>
        TextShaper.IsRightToLeft(rune.ToString())
        && Rune.GetUnicodeCategory(rune) != UnicodeCategory.DecimalDigitNumber;
}

/// <summary>The order in which the words of a line are drawn from left to right.</summary>
static class ReadingOrder
{
    public static IEnumerable<int> Of(int first, int end, Func<int, ShapedWord> word)
    {
        var isRightToLeft = false;
        for (var i = first; i < end; i++)
            if (!word(i).IsNeutral)
            {
                isRightToLeft = word(i).IsRightToLeft;
                break;
            }
        var runs = Runs(first, end, word, isRightToLeft);
        if (isRightToLeft)
            runs.Reverse();
        foreach (var (from, to, runIsRightToLeft) in runs)
            for (var i = from; i < to; i++)
                yield return runIsRightToLeft ? from + to - 1 - i : i;
    }

    /// <summary>Neighbours of one direction; neutral ones go with what surrounds them, else with the line.</summary>
    static List<(int From, int To, bool IsRightToLeft)> Runs(
        int first,
        int end,
        Func<int, ShapedWord> word,
        bool line
    )
    {
        var runs = new List<(int From, int To, bool IsRightToLeft)>();
        for (var i = first; i < end; i++)
        {
            var direction = word(i).IsNeutral ? Surrounding(i) : word(i).IsRightToLeft;
            if (runs.Count > 0 && runs[^1].IsRightToLeft == direction)
                runs[^1] = runs[^1] with { To = i + 1 };
            else
                runs.Add((i, i + 1, direction));
        }
        return runs;

        bool Surrounding(int at)
        {
            var next = at;
            while (next < end && word(next).IsNeutral)
                next++;
            var before = runs.Count > 0 ? runs[^1].IsRightToLeft : line;
            var after = next < end ? word(next).IsRightToLeft : line;
            return before == after ? before : line;
        }
    }
}
