namespace Tolva2.SeasonPass;

/// <summary>A month with its own season road. The season starts and ends a few days before its month.</summary>
/// <param name="Index">Number of the month, from 1 to 12.</param>
public readonly record struct Season(int Year, int Index)
{
    public const int Count = 12;

    static SeasonPassConfig Config => FeatureManager.Configuration.SeasonPass.Config;

    /// <summary>Local time at which the season starts, a few days before the first of its month.</summary>
    public DateTime Start =>
        new DateTime(Year, Index, 1, 0, 0, 0, DateTimeKind.Local).AddDays(
            -Config.SeasonEndsDaysBefore
        );

    public DateTime End => Next.Start;

    public Season Next => Index < Count ? this with { Index = Index + 1 } : new(Year + 1, 1);

    public static Season At(DateTime date)
    {
        var main = date.AddDays(Config.SeasonEndsDaysBefore);
        return new(main.Year, main.Month);
    }

    /// <summary>Whether the season is in its first days: its month has not begun yet, or began only a few days ago.</summary>
    public static bool IsEarlyAccess(DateTime date) =>
        At(date).Index != date.Month || date.Day <= Config.SeasonStartsDaysAfter;

    /// <summary>Returns the full days since the end of the early access or, during it, since the start of the season.</summary>
    public int GetDaysSinceStart(DateTime date)
    {
        var month = Start.AddDays(Config.SeasonEndsDaysBefore + Config.SeasonStartsDaysAfter);
        return (date - (date < month ? Start : month)).Days;
    }

    public bool IsBefore(Season other) => (Year, Index).CompareTo((other.Year, other.Index)) < 0;

    /// <summary>
    /// Returns the year and month. The default text of a record would also contain <see cref="Next"/>, which contains its own next
    /// season, and so on without end.
    /// </summary>
    public override string ToString() => $"{Year}-{Index:00}";
}
