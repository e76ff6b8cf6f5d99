using System.Globalization;

namespace Tolva2.Ui;

/// <summary>Numbers as counters show them.</summary>
public static class Numbers
{
    static readonly string[] Units = ["", "K", "M", "B", "T"];

    /// <summary>950, 1.2K, 24K: never more than four signs, always rounded down.</summary>
    public static string Short(long value)
    {
        var (rest, unit) = ((double)value, 0);
        while (Math.Abs(rest) >= 1000 && unit + 1 < Units.Length)
            (rest, unit) = (rest / 1000, unit + 1);
        var digits = unit == 0 || Math.Abs(rest) >= 100 ? 0 : 1;
        var factor = Math.Pow(10, digits);
        var shown = Math.Truncate(rest * factor) / factor;
        return shown.ToString(digits == 0 ? "0" : "0.#", CultureInfo.InvariantCulture)
            + Units[unit];
    }
}
