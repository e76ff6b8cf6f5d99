using System.Text;

namespace Tolva2.Core;

public static class StringUtils
{
    static readonly (int Value, string Numeral)[] Numerals =
    [
        (1000, "M"),
        (900, "CM"),
        (500, "D"),
        (400, "CD"),
        (100, "C"),
        (90, "XC"),
        (50, "L"),
        (40, "XL"),
        (10, "X"),
        (9, "IX"),
        (5, "V"),
        (4, "IV"),
        (1, "I"),
    ];

    /// <summary>Converts a number to Roman numerals. Returns an empty text for 0 and negative numbers.</summary>
    public static string IntToRoman(int number)
    {
        var text = new StringBuilder();
        foreach (var (value, numeral) in Numerals)
            for (; number >= value; number -= value)
                text.Append(numeral);
        return text.ToString();
    }

    /// <summary>Makes the first letter a capital if it is a letter from a to z.</summary>
    public static string Capitalize(this string text) =>
        text is [>= 'a' and <= 'z', ..] ? char.ToUpperInvariant(text[0]) + text[1..] : text;
}
