using System.Globalization;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>
/// Plays with random clicks for many nights, each with its own seed and configuration, and with a restart some hours later. The
/// trial fails if errors are logged, a screen is stuck, payments are wrong or memory use is too high.
/// </summary>
static class RandomPlayTrial
{
    const int MatchesPerNight = 20;

    /// <summary>Start of the year from which each night takes a random day, so that all events occur in some nights.</summary>
    static readonly DateTime FirstNight = new(2026, 5, 4, 16, 0, 0, DateTimeKind.Utc);

    /// <summary>Negative, because some players set back the clock of their computer.</summary>
    const int MinHoursUntilRestart = -30;
    const int MaxHoursUntilRestart = 100;

    /// <summary>
    /// Memory that the game may use at the end of a night. A limit for growth would not help, because a screen can keep up to 20
    /// MB after it was opened for the first time.
    /// </summary>
    const int MaxKilobytes = 125_000;

    public static int Run(int matches)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-nights").FullName;
        var nights = Math.Max(1, matches / MatchesPerNight);
        var growths = new List<int>();
        var played = new SortedDictionary<string, int>();
        var failed = 0;
        var gate = new Lock();
        Parallel.For(1, nights + 1, RunLauncher.SideBySide, seed =>
        {
            var configuration = Path.Combine(folder, $"night-{seed}.json");
            lock (gate)
                File.WriteAllText(configuration, RandomConfiguration.MakeJson(seed));
            var output = new StringWriter();
            var (complaint, growth) = Play(seed, configuration, output);
            lock (gate)
            {
                growths.Add(growth);
                CountMatchesPerMode($"{output}", played);
                if (complaint is null)
                    return;
                failed++;
                Console.WriteLine($"seed {seed} with {configuration}: {complaint}");
            }
        });
        growths.Sort();
        Console.WriteLine(
            $"{played.Values.Sum()} matches in {nights} nights, {failed} nights failed. Ten matches add {growths[nights / 2]} kB of memory, at most {growths[^1]} kB"
        );
        Console.WriteLine(string.Join(", ", played.Select(mode => $"{mode.Key} {mode.Value}")));
        if (failed == 0)
            Directory.Delete(folder, recursive: true);
        return failed == 0 ? 0 : 1;
    }

    static void CountMatchesPerMode(string output, SortedDictionary<string, int> matchesPerMode)
    {
        foreach (var line in output.Split('\n'))
            if (
                line.StartsWith(MonkeyTester.ModeLinePrefix)
                && line.Trim().Split(' ') is [_, var mode, var times]
            )
                matchesPerMode[mode] =
                    matchesPerMode.GetValueOrDefault(mode)
                    + int.Parse(times, CultureInfo.InvariantCulture);
    }

    static (string? Complaint, int Growth) Play(int seed, string configuration, StringWriter output)
    {
        var random = new Random(seed);
        var code = RunLauncher.RunInNewProcess(
            [
                "--seed",
                $"{seed}",
                "--config",
                configuration,
                "--clock",
                $"{FirstNight.AddDays(random.Next(365)):s}",
                "--do",
                MakeRandomScript(random),
            ],
            output
        );
        var (growth, held) = MemoryReport.Parse($"{output}") is [var before, var after]
            ? (after.Kilobytes - before.Kilobytes, after.Kilobytes)
            : (0, 0);
        if (code != 0)
            return (output.ToString().TrimEnd().Split('\n')[^1], growth);
        return (held > MaxKilobytes ? $"The game uses {held} kB of memory" : null, growth);
    }

    static string MakeRandomScript(Random random)
    {
        return $"server; check-earnings; {Country()}; matches 5; clock {random.Next(MinHoursUntilRestart, MaxHoursUntilRestart)}; restart; "
            + $"server; check-earnings; {Country()}; matches 5; print-memory; matches 10; print-memory";

        // In half of the cases, the player goes to the country that is next on the map.
        string Country() =>
            random.Next(2) == 0
                ? "wait 0"
                : $"country {WorldAssets.Countries[random.Next(WorldAssets.Countries.Count)].Code}";
    }
}
