using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>Plays many matches, each with another seed and country, and prints statistics.</summary>
static class ManyMatchesTrial
{
    public static int Run(int matches) => Play(matches, "");

    /// <summary>Plays the same matches at several frame rates. The statistics should be similar.</summary>
    public static int RunAtSeveralFrameRates(int matches)
    {
        var worst = 0;
        foreach (var rate in (int[])[50, 60, 75, 144])
        {
            Console.WriteLine($"\n{rate} frames per second");
            worst = Math.Max(worst, Play(matches, "", "--fps", $"{rate}"));
        }
        return worst;
    }

    /// <summary>Plays the matches. The steps run before each match, and the options apply to all.</summary>
    public static int Play(int matches, string steps, params string[] options)
    {
        var countries = WorldAssets.Countries.Select(country => country.Code).ToArray();
        var summaries = new List<MatchSummary>();
        var failed = 0;
        var gate = new Lock();
        Parallel.For(0, matches, RunLauncher.SideBySide, match =>
        {
            var (seed, country) = (match + 1, countries[match * 7 % countries.Length]);
            var output = new StringWriter();
            var code = RunLauncher.RunInNewProcess(
                [.. options, "--seed", $"{seed}", "--do", $"{steps}; {MakeMatchScript(country)}"],
                output
            );
            var lines = output.ToString().TrimEnd().Split('\n');
            lock (gate)
            {
                summaries.AddRange(MatchSummary.Parse($"{output}"));
                if (code == 0)
                    return;
                failed++;
                Console.WriteLine($"seed {seed} in {country}: {lines[^1]}");
            }
        });
        PrintSummary(summaries);
        Console.WriteLine($"{matches - failed} matches succeeded, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    static string MakeMatchScript(string countryCode) =>
        $"country {countryCode}; until HomeScreenView; check-rules; tap Play; autopilot on; until LevelEndScreenView 900";

    public static void PrintSummary(List<MatchSummary> matches)
    {
        if (matches.Count == 0)
            return;
        Console.WriteLine("per match       min   25%   50%   75%   max");
        Console.WriteLine($"loops closed  {FormatQuartiles(matches, match => match.Captures)}");
        Console.WriteLine(
            $"deaths        {FormatQuartiles(matches, match => match.Deaths.Values.Sum())}"
        );
        Console.WriteLine($"seconds       {FormatQuartiles(matches, match => match.Seconds)}");
        Console.WriteLine(
            $"most land, %  {FormatQuartiles(matches, match => match.BestLandPercent)}"
        );
        Console.WriteLine($"final land, % {FormatQuartiles(matches, match => match.LandPercent)}");
        Console.WriteLine("\nall matches");
        Console.WriteLine($"victories     {matches.Count(match => match.HasWon)}");
        Console.WriteLine($"revives       {matches.Sum(match => match.Revives)}");
        Console.WriteLine($"big losses    {matches.Sum(match => match.LargeLandLosses)}");
        Console.WriteLine(
            "deaths        " + FormatCounts(matches.SelectMany(match => match.Deaths))
        );
        Console.WriteLine(
            "pickups       " + FormatCounts(matches.SelectMany(match => match.PickupsTaken))
        );
        Console.WriteLine(
            "ended by      "
                + FormatCounts(
                    matches.Select(match =>
                        KeyValuePair.Create(match.HasWon ? "victory" : match.EndReason ?? "?", 1)
                    )
                )
        );
    }

    static string FormatQuartiles(List<MatchSummary> matches, Func<MatchSummary, float> getValue)
    {
        var sorted = matches.Select(getValue).Order().ToArray();
        return $"{sorted[0], 5:0.#} {sorted[sorted.Length / 4], 5:0.#} {sorted[sorted.Length / 2], 5:0.#} "
            + $"{sorted[sorted.Length * 3 / 4], 5:0.#} {sorted[^1], 5:0.#}";
    }

    static string FormatCounts(IEnumerable<KeyValuePair<string, int>> counts) =>
        string.Join(
            ", ",
            counts
                .GroupBy(count => count.Key, count => count.Value)
                .Select(group => (group.Key, Sum: group.Sum()))
                .OrderByDescending(count => count.Sum)
                .Select(count => $"{count.Key} {count.Sum}")
        );
}
