namespace Tolva2.Core;

/// <summary>A large amount as a short text: a part below 1000 and a power of 1000, which becomes K, M, B, T, aa, ab …</summary>
public readonly record struct SuperNumber(float Value, int Power)
{
    /// <summary>Enough for any pattern and suffix.</summary>
    public const int MaxTextLength = 32;

    const double Step = 1000;

    static readonly string[] Suffixes = ["", "K", "M", "B", "T"];

    public static SuperNumber ConvertToSuperNumber(double value)
    {
        var power = 0;
        // Judged as it is kept, or 999,999,999 would become 1000M.
        for (; (float)value >= Step; power++)
            value /= Step;
        return new((float)Math.Max(0, value), power);
    }

    /// <summary>
    /// With the pattern "0.##", say, 1234 becomes 1.23K; amounts below 1000 stay whole. The pattern "0.?" shows a part only
    /// before a suffix.
    /// </summary>
    public string ToLine(string format)
    {
        Span<char> line = stackalloc char[MaxTextLength];
        return new(line[..FormatTo(line, format)]);
    }

    /// <summary>The same for numbers that change in every frame. Answers how many letters there are.</summary>
    public int FormatTo(Span<char> destination, ReadOnlySpan<char> format)
    {
        var isWhole = Power == 0;
        var (value, suffix) = (isWhole ? MathF.Floor(Value) : Value, Suffix);
        if (format is "0.?")
        {
            value = Value;
            format = isWhole ? "0" : "0.#";
        }
        value.TryFormat(destination, out var length, format, Localization.NumberFormat);
        suffix.CopyTo(destination[length..]);
        return length + suffix.Length;
    }

    string Suffix =>
        Power < Suffixes.Length ? Suffixes[Power] : MakeLetterSuffix(Power - Suffixes.Length);

    /// <summary>aa, ab … zz, then aaa, aab …</summary>
    static string MakeLetterSuffix(int suffixIndex)
    {
        var (high, rest) = Math.DivRem(suffixIndex, 26 * 26);
        var two = $"{GetLetter(rest / 26)}{GetLetter(rest % 26)}";
        return high == 0 ? two : GetLetter(high - 1) + two;

        static char GetLetter(int alphabetIndex) => (char)('a' + alphabetIndex);
    }
}
