namespace Tolva2.Stage;

/// <summary>
/// How far somebody comes on the road of a season who plays some matches every day, once without the short breaks and once
/// with each of them.
/// </summary>
static class SeasonTrial
{
    /// <summary>A season lasts as long as its month.</summary>
    const int Days = 28;
    const int Players = 1;

    static readonly DateTime FirstEvening = new(2026, 5, 1, 18, 0, 0, DateTimeKind.Utc);

    public static int Run(int matchesADay)
    {
        var lives = new DaySummary?[2 * Players][];
        Parallel.For(0, lives.Length, Runs.SideBySide, i =>
            lives[i] = WeeksTrial.Play(
                Days,
                FirstEvening,
                seed: 1 + i / 2,
                $"day {matchesADay} {(i % 2 == 1 ? "breaks" : "")}",
                begin: "conquer 2; "
            )
        );
        Console.WriteLine(
            """
            The last milestone that each player has reached:

            | after days | without breaks | with breaks |
            | --- | --- | --- |
            """
        );
        for (var day = 1; day <= Days; day += 3)
            Console.WriteLine($"| {day} | {Tell(day, breaks: 0)} | {Tell(day, breaks: 1)} |");
        return lives.All(life => life.All(day => day is not null)) ? 0 : 1;

        string Tell(int day, int breaks) =>
            string.Join(
                ", ",
                lives.Where((_, i) => i % 2 == breaks).Select(life => life[day - 1]?.Milestone)
            );
    }
}
