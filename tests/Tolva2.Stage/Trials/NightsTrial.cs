using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>
/// A restless hand plays through many nights: each has its own seed, countries and configuration, and a restart some hours
/// later. No error may be logged, no screen may stand, the pay must be right and the memory flat.
/// </summary>
static class NightsTrial
{
    const int MatchesANight = 20;
    const int Processes = 4;

    /// <summary>Some clocks are set back.</summary>
    const int EarliestReturnInHours = -30;
    const int LatestReturnInHours = 100;

    /// <summary>
    /// What the game may hold at the end of a night. How much it grows says little: a room that is opened for the first time takes
    /// up to 20 MB for good.
    /// </summary>
    const int MostKilobytes = 110_000;

    public static int Run(int matches)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-nights").FullName;
        var nights = Math.Max(1, matches / MatchesANight);
        var growths = new List<int>();
        var failed = 0;
        var gate = new Lock();
        Parallel.For(
            1,
            nights + 1,
            new ParallelOptions { MaxDegreeOfParallelism = Processes },
            seed =>
            {
                var configuration = Path.Combine(folder, $"night-{seed}.json");
                lock (gate)
                    File.WriteAllText(configuration, RandomConfiguration.Draw(seed));
                var (complaint, growth) = Play(seed, configuration);
                lock (gate)
                {
                    growths.Add(growth);
                    if (complaint is null)
                        return;
                    failed++;
                    Console.WriteLine($"seed {seed} with {configuration}: {complaint}");
                }
            }
        );
        growths.Sort();
        Console.WriteLine(
            $"{nights * MatchesANight} matches in {nights} nights, {failed} of them failed; ten matches add {growths[nights / 2]} kB, at most {growths[^1]} kB"
        );
        if (failed == 0)
            Directory.Delete(folder, recursive: true);
        return failed == 0 ? 0 : 1;
    }

    static (string? Complaint, int Growth) Play(int seed, string configuration)
    {
        var output = new StringWriter();
        var code = Runs.StartAgain(
            ["--seed", $"{seed}", "--config", configuration, "--do", Script(new(seed))],
            output
        );
        var (growth, held) = Scales.Read($"{output}") is [var before, var after]
            ? (after.Kilobytes - before.Kilobytes, after.Kilobytes)
            : (0, 0);
        if (code != 0)
            return (output.ToString().TrimEnd().Split('\n')[^1], growth);
        return (held > MostKilobytes ? $"The game holds {held} kB" : null, growth);
    }

    static string Script(Random random)
    {
        return $"books; {Country()}; matches 5; clock {random.Next(EarliestReturnInHours, LatestReturnInHours)}; restart; "
            + $"books; {Country()}; matches 5; weigh; matches 10; weigh";

        // Half of the time the player goes where the map leads.
        string Country() =>
            random.Next(2) == 0
                ? "wait 0"
                : $"country {WorldAssets.Countries[random.Next(WorldAssets.Countries.Count)].Code}";
    }
}
