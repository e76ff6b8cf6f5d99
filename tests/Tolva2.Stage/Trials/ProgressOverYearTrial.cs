namespace Tolva2.Stage;

/// <summary>
/// Simulates a year for two players, without real matches. One of them waits a few seconds whenever this brings a reward, the
/// other never does. Prints the results of each month, and content that never appeared.
/// </summary>
static class ProgressOverYearTrial
{
    const int MatchesPerDay = 5;
    const int DaysPerMonth = 30;
    const int BytesPerKilobyte = 1024;

    public static int Run(int days)
    {
        var lives = new DaySummary?[2][];
        Parallel.For(0, lives.Length, i =>
            lives[i] = new DailyPlayer(
                1 + i,
                MatchesPerDay,
                takesRewardedBreaks: i == 1,
                simulatesMatches: true
            ).Play(days)
        );
        PrintYear("Without breaks", lives[0]);
        PrintYear("With every break", lives[1]);
        return lives.All(life => life.All(day => day is not null)) ? 0 : 1;
    }

    static void PrintYear(string title, DaySummary?[] daysOfYear)
    {
        Console.WriteLine(
            $"""

            {title}

            | month | countries | lost | coins earned | coins spent | gems earned | gems spent | waits | save size | load time | start time |
            | --- | --- | --- | --- | --- | --- | --- | --- | --- | --- | --- |
            """
        );
        foreach (var (month, days) in daysOfYear.OfType<DaySummary>().Chunk(DaysPerMonth).Index())
            PrintMonth(month + 1, days);
        var missed = daysOfYear
            .OfType<DaySummary>()
            .Select(day => day.MissedContent.AsEnumerable())
            .DefaultIfEmpty([])
            .Aggregate(Enumerable.Intersect);
        Console.WriteLine(
            $"\nNever appeared: {string.Join(", ", missed.DefaultIfEmpty("nothing"))}"
        );
    }

    static void PrintMonth(int month, DaySummary[] days) =>
        Console.WriteLine(
            $"| {month} | {days[^1].Countries} | {days.Sum(day => day.CountriesLost)} | "
                + $"{days.Sum(day => day.CoinsEarned)} | {days.Sum(day => day.CoinsSpent)} | "
                + $"{days.Sum(day => day.GemsEarned)} | {days.Sum(day => day.GemsSpent)} | "
                + $"{days.Sum(day => day.RewardedBreaks)} | {days[^1].SaveFileBytes / BytesPerKilobyte} KB | "
                + $"{GetMedian(days, day => day.MillisecondsToLoad):0} ms | {GetMedian(days, day => day.SecondsToStart):0.0} s |"
        );

    /// <summary>Returns the median, because other programs may have slowed down some of the days.</summary>
    static double GetMedian(DaySummary[] days, Func<DaySummary, double> getValue) =>
        days.Select(getValue).Order().ElementAt(days.Length / 2);
}
