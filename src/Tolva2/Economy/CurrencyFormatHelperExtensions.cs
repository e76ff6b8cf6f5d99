namespace Tolva2.Economy;

/// <summary>Shortens large numbers. For example, 1500 becomes 1.50K.</summary>
public static class CurrencyFormatHelperExtensions
{
    static readonly (int Size, string Suffix)[] Units =
    [
        (1_000_000_000, "G"),
        (1_000_000, "M"),
        (1000, "K"),
    ];

    public static string FormatCurrency(this int value)
    {
        foreach (var (size, suffix) in Units)
            if (value >= size)
                return FormatCurrencyFloat(value / (float)size) + suffix;
        return $"{value}";
    }

    /// <summary>Returns the number with up to two decimals: 2 stays 2, 1.04 becomes 1.0, and 1.5 becomes 1.50.</summary>
    public static string FormatCurrencyFloat(float value)
    {
        var hundredths = MathF.Round((value - MathF.Floor(value)) * 100);
        var format = hundredths switch
        {
            < 1 => "F0",
            <= 10 => "F1",
            _ => "F2",
        };
        return value.ToString(format, Localization.NumberFormat);
    }
}
