namespace Tolva2.Core;

/// <summary>
/// A large amount in short form, such as 1.2M: a value below 1000 and a power of 1000, which is shown as K, M, B, T, aa, ab …
/// </summary>
public readonly record struct SuperNumber(float Value, int Power)
{
    /// <summary>Length of a buffer that is long enough for every number in <see cref="FormatTo"/>.</summary>
    public const int MaxTextLength = 32;

    const double FactorPerSuffix = 1000;

    static readonly string[] Suffixes = ["", "K", "M", "B", "T"];

    public static SuperNumber ConvertToSuperNumber(double value)
    {
        var power = 0;
        // Compare the value as a float, as it is stored. Otherwise, 999,999,999 would be shown as 1000M.
        for (; (float)value >= FactorPerSuffix; power++)
            value /= FactorPerSuffix;
        return new((float)Math.Max(0, value), power);
    }

    /// <summary>
    /// Returns the amount as text: 1234 becomes 1.23K with the format "0.##", and 1.2K with "0.?". Amounts below 1000 have no
    /// decimals.
    /// </summary>
    public string ToLine(string format)
    {
        Span<char> line = stackalloc char[MaxTextLength];
        return new(line[..FormatTo(line, format)]);
    }

    /// <summary>
    /// Writes the amount into a buffer as short text, such as 1.23K, and returns the length of the text. Unlike
    /// <see cref="ToLine"/>, this allocates no string.
    /// </summary>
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

    /// <summary>Returns aa, ab … zz, and then aaa, aab …</summary>
    static string MakeLetterSuffix(int suffixIndex)
    {
        var (high, rest) = Math.DivRem(suffixIndex, 26 * 26);
        var two = $"{GetLetter(rest / 26)}{GetLetter(rest % 26)}";
        return high == 0 ? two : GetLetter(high - 1) + two;

        static char GetLetter(int alphabetIndex) => (char)('a' + alphabetIndex);
    }
}
