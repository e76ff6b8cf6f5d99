namespace Tolva2.Sdk;

/// <summary>Formats numbers and remaining times as short texts.</summary>
public static class TextFormatHelper
{
    const int DefaultUnitCount = 2;

    /// <summary>Shortens numbers from 1000 upwards: 2500 becomes 2.5K.</summary>
    public static string FormatNumberToK(int number) =>
        number < 1000
            ? $"{number}"
            : string.Create(Localization.NumberFormat, $"{number / 1000f:0.#}K");

    /// <summary>Formats a remaining time, such as "1d 5h". <paramref name="digits"/> is the number of units to show.</summary>
    public static string TimeSpanToString(
        TimeSpan left,
        int digits = DefaultUnitCount,
        bool monospaced = false,
        bool shortFormat = true
    )
    {
        (int Value, string Unit)[] units =
        [
            (left.Days, "days"),
            (left.Hours, "hours"),
            (left.Minutes, "minutes"),
            (left.Seconds, "seconds"),
        ];
        var first =
            left.TotalHours >= 24 ? 0
            : left.TotalHours >= 1 ? 1
            : left.TotalMinutes >= 1 || !shortFormat ? 2
            : 3;
        return string.Join(
            ' ',
            units[first..]
                .Take(digits < 1 ? DefaultUnitCount : digits)
                .Select(unit =>
                    FormatTimeUnitValue(unit.Value)
                    + LocalizationManager.GetTranslation($"Abbreviation_{unit.Unit}")
                )
        );

        string FormatTimeUnitValue(int value)
        {
            var text = $"{value}";
            if (!shortFormat)
                text = text.PadLeft(2, '0');
            return monospaced ? $"<mspace=0.7em>{text}</mspace>" : text;
        }
    }
}
