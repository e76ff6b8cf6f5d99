using System.Globalization;

namespace Tolva2.Stage;

/// <summary>Simulates a player who plays every evening. Each day is a new run of the game with the same save.</summary>
/// <param name="simulatesMatches">Whether matches end at once with typical results, instead of being played.</param>
sealed class DailyPlayer(
    int seed,
    int matchesPerDay,
    bool takesRewardedBreaks,
    bool simulatesMatches
)
{
    const int SeedsPerPlayer = 1000;

    static readonly DateTime FirstEvening = new(2026, 5, 4, 18, 0, 0, DateTimeKind.Utc);

    /// <summary>Frame rate of the runs. It can be low if no match is really played.</summary>
    int FramesPerSecond => simulatesMatches ? 15 : 30;

    /// <summary>Returns the results of each day. The result is null if the run of that day has failed.</summary>
    public DaySummary?[] Play(int days)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-life").FullName;
        var summaries = new DaySummary?[days];
        for (var day = 0; day < days; day++)
            summaries[day] = PlayDay(day, folder);
        Directory.Delete(folder, recursive: true);
        return summaries;
    }

    DaySummary? PlayDay(int day, string saveFolder)
    {
        var output = new StringWriter();
        var evening = FirstEvening.AddDays(day).ToString("O", CultureInfo.InvariantCulture);
        var code = RunLauncher.RunInNewProcess(
            [
                .. (string[])["--save", saveFolder, "--seed", $"{seed * SeedsPerPlayer + day}"],
                .. (string[])["--clock", evening, "--fps", $"{FramesPerSecond}"],
                "--do",
                $"day {matchesPerDay} {(takesRewardedBreaks ? "waits" : "")} {(simulatesMatches ? "brief" : "")}",
            ],
            output
        );
        if (code != 0)
            Console.WriteLine($"seed {seed}, day {day + 1}: {output}");
        var summary = DaySummary.Parse($"{output}");
        summary?.SaveFileBytes = new FileInfo(Path.Combine(saveFolder, "preferences")).Length;
        return summary;
    }
}
