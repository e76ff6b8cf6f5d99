namespace Tolva2.SeasonPass;

/// <summary>A month with a road of its own. Its last days belong to the next one already.</summary>
/// <param name="Index">1 to 12.</param>
public readonly record struct Season(int Year, int Index)
{
    public const int Count = 12;

    static SeasonPassConfig Config => FeatureManager.Configuration.SeasonPass.Config;

    /// <summary>The first day, while the month itself is still to come.</summary>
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

    /// <summary>The season runs, but its month has not really begun.</summary>
    public static bool IsEarlyAccess(DateTime date) =>
        At(date).Index != date.Month || date.Day <= Config.SeasonStartsDaysAfter;

    /// <summary>How many days have gone by: since its month began, and before that since the season did.</summary>
    public int GetDaysSinceStart(DateTime date)
    {
        var month = Start.AddDays(Config.SeasonEndsDaysBefore + Config.SeasonStartsDaysAfter);
        return (date - (date < month ? Start : month)).Days;
    }

    public bool IsBefore(Season other) => (Year, Index).CompareTo((other.Year, other.Index)) < 0;
}
