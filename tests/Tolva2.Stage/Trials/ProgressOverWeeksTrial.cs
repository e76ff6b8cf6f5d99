namespace Tolva2.Stage;

/// <summary>
/// Measures how fast players progress with six matches a day. Half of them wait a few seconds whenever this brings a reward, the
/// others never do. Prints averages for each week.
/// </summary>
static class ProgressOverWeeksTrial
{
    const int MatchesPerDay = 6;
    const int DaysPerWeek = 7;
    const int Players = 3;

    static readonly ParallelOptions SideBySide = new() { MaxDegreeOfParallelism = 3 };

    public static int Run(int weeks) => Run(weeks * DaysPerWeek, simulatesMatches: false);

    /// <summary>Runs the trial with matches that end at once with typical results, which is much faster.</summary>
    public static int RunWithSimulatedMatches(int days) => Run(days, simulatesMatches: true);

    static int Run(int dayCount, bool simulatesMatches)
    {
        var days = new DaySummary?[2 * Players][];
        Parallel.For(0, days.Length, SideBySide, i =>
            days[i] = new DailyPlayer(
                1 + i / 2,
                MatchesPerDay,
                takesRewardedBreaks: i % 2 == 1,
                simulatesMatches
            ).Play(dayCount)
        );
        PrintTableHeader();
        var weeks = Enumerable.Range(1, dayCount / DaysPerWeek).Select(week => week * DaysPerWeek);
        int[] lastDays = [1, 3, .. weeks, dayCount];
        foreach (var until in lastDays.Where(day => day <= dayCount).Distinct())
        {
            PrintTableRow(until, [.. days.Where((_, i) => i % 2 == 0)]);
            PrintTableRow(until, [.. days.Where((_, i) => i % 2 == 1)]);
        }
        return days.All(life => life.All(day => day is not null)) ? 0 : 1;
    }

    static void PrintTableHeader() =>
        Console.WriteLine(
            """
            | after days | waits | countries | lost | coins earned | coins spent | gems earned | gems spent | length of a match | land at its end | coins per match |
            | --- | --- | --- | --- | --- | --- | --- | --- | --- | --- | --- |
            """
        );

    /// <summary>Prints what the players have earned on average until this day.</summary>
    static void PrintTableRow(int dayCount, DaySummary?[][] daysPerPlayer)
    {
        var days = daysPerPlayer
            .SelectMany(life => life.Take(dayCount))
            .OfType<DaySummary>()
            .ToArray();
        var countries = daysPerPlayer
            .Select(life => life[dayCount - 1]?.Countries ?? 0)
            .Order()
            .ToArray();
        float matches = days.Sum(day => day.Matches);
        Console.WriteLine(
            $"| {dayCount} | {FormatAveragePerPlayer(day => day.RewardedBreaks)} | {countries[0]} to {countries[^1]} | {FormatAveragePerPlayer(day => day.CountriesLost)} | "
                + $"{FormatAveragePerPlayer(day => day.CoinsEarned)} | {FormatAveragePerPlayer(day => day.CoinsSpent)} | "
                + $"{FormatAveragePerPlayer(day => day.GemsEarned)} | {FormatAveragePerPlayer(day => day.GemsSpent)} | "
                + $"{days.Sum(day => day.SecondsInMatch) / matches:0} s | "
                + $"{days.Sum(day => day.TotalLandPercent) / matches:0} % | "
                + $"{days.Sum(day => day.CoinsEarned) / matches:0} coins |"
        );

        string FormatAveragePerPlayer(Func<DaySummary, float> getValue) =>
            $"{days.Sum(getValue) / daysPerPlayer.Length:0}";
    }
}
