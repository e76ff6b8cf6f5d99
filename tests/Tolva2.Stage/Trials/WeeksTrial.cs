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

    public static int Run(int weeks) => Run(weeks * DaysAWeek, isBrief: false);

    /// <summary>So many days, but no match is really played: what is earned beside them and what is bought counts.</summary>
    public static int RunBriefly(int days) => Run(days, isBrief: true);

    static int Run(int count, bool isBrief)
    {
        var days = new DaySummary?[2 * Players][];
        Parallel.For(0, days.Length, SideBySide, i =>
            days[i] = new DailyPlayer(
                1 + i / 2,
                MatchesADay,
                takesBreaks: i % 2 == 1,
                isBrief
            ).Play(count)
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
}
