using System.Globalization;

namespace Tolva2.Stage;

/// <summary>
/// The pace of the game: somebody plays six matches a day for some weeks, once without the short breaks and once with each of
/// them. Tells what the weeks brought, in the middle of several players.
/// </summary>
static class WeeksTrial
{
    const int MatchesADay = 6;
    const int DaysAWeek = 7;
    const int Players = 3;

    static readonly ParallelOptions SideBySide = new() { MaxDegreeOfParallelism = 3 };

    static readonly DateTime FirstEvening = new(2026, 5, 4, 18, 0, 0, DateTimeKind.Utc);

    public static int Run(int weeks) => Run(weeks * DaysAWeek, isBrief: false);

    /// <summary>So many days, but no match is really played: what is earned beside them and what is bought counts.</summary>
    public static int RunBriefly(int days) => Run(days, isBrief: true);

    static int Run(int count, bool isBrief)
    {
        var days = new DaySummary?[2 * Players][];
        Parallel.For(0, days.Length, SideBySide, i =>
            days[i] = Play(count, seed: 1 + i / 2, takesBreaks: i % 2 == 1, isBrief)
        );
        TellHead();
        var weeks = Enumerable.Range(1, count / DaysAWeek).Select(week => week * DaysAWeek);
        foreach (var until in ((int[])[1, 3, .. weeks, count]).Distinct())
        {
            Tell(until, [.. days.Where((_, i) => i % 2 == 0)]);
            Tell(until, [.. days.Where((_, i) => i % 2 == 1)]);
        }
        return days.All(life => life.All(day => day is not null)) ? 0 : 1;
    }

    static void TellHead() =>
        Console.WriteLine(
            """
            | after days | breaks | countries | lost | coins earned | and spent | gems earned | and spent | a match lasts | ends with | pays |
            | --- | --- | --- | --- | --- | --- | --- | --- | --- | --- | --- |
            """
        );

    /// <summary>All that came until then, for a player on average.</summary>
    static void Tell(int until, DaySummary?[][] lives)
    {
        var days = lives.SelectMany(life => life.Take(until)).OfType<DaySummary>().ToArray();
        var countries = lives.Select(life => life[until - 1]?.Countries ?? 0).Order().ToArray();
        float matches = days.Sum(day => day.Matches);
        Console.WriteLine(
            $"| {until} | {Each(day => day.Breaks)} | {countries[0]} to {countries[^1]} | {Each(day => day.Lost)} | "
                + $"{Each(day => day.CoinsEarned)} | {Each(day => day.CoinsSpent)} | "
                + $"{Each(day => day.GemsEarned)} | {Each(day => day.GemsSpent)} | "
                + $"{days.Sum(day => day.SecondsInMatch) / matches:0} s | "
                + $"{days.Sum(day => day.Percent) / matches:0} % | "
                + $"{days.Sum(day => day.CoinsEarned) / matches:0} coins |"
        );

        string Each(Func<DaySummary, float> count) => $"{days.Sum(count) / lives.Length:0}";
    }

    static DaySummary?[] Play(int days, int seed, bool takesBreaks, bool isBrief)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-weeks").FullName;
        var life = new DaySummary?[days];
        for (var day = 0; day < days; day++)
        {
            var output = new StringWriter();
            var evening = FirstEvening.AddDays(day).ToString("O", CultureInfo.InvariantCulture);
            var code = Runs.StartAgain(
                [
                    .. (string[])["--save", folder, "--seed", $"{seed * 1000 + day}"],
                    .. (string[])["--clock", evening, "--fps", "30"],
                    .. (string[])
                        [
                            "--do",
                            $"day {MatchesADay} {(takesBreaks ? "breaks" : "")} {(isBrief ? "brief" : "")}",
                        ],
                ],
                output
            );
            life[day] = DaySummary.Read($"{output}");
            if (code != 0)
                Console.WriteLine($"seed {seed}, day {day + 1}: {output}");
        }
        Directory.Delete(folder, recursive: true);
        return life;
    }
}
