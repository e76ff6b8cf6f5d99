namespace Tolva2.Stage;

/// <summary>Plays many matches in a row in which each character has two random powers.</summary>
static class RandomPowersTrial
{
    const int MatchesPerRun = 50;

    static readonly ParallelOptions SideBySide = new() { MaxDegreeOfParallelism = 2 };

    public static int Run(int matches)
    {
        var summaries = new List<MatchSummary>();
        var failed = 0;
        var gate = new Lock();
        var runs = (matches + MatchesPerRun - 1) / MatchesPerRun;
        Parallel.For(1, runs + 1, SideBySide, seed =>
        {
            var output = new StringWriter();
            var script =
                $"until HomeScreenView; give-random-powers; check-rules; matches {MatchesPerRun}";
            var code = RunLauncher.RunInNewProcess(["--seed", $"{seed}", "--do", script], output);
            lock (gate)
            {
                summaries.AddRange(MatchSummary.Parse($"{output}"));
                if (code == 0)
                    return;
                failed++;
                Console.WriteLine($"seed {seed}: {$"{output}".TrimEnd().Split('\n')[^1]}");
            }
        });
        ManyMatchesTrial.PrintSummary(summaries);
        Console.WriteLine($"{summaries.Count} matches were played, {failed} of {runs} runs failed");
        return failed == 0 ? 0 : 1;
    }
}
