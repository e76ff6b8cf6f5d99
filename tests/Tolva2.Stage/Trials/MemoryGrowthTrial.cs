namespace Tolva2.Stage;

/// <summary>
/// Plays many matches in a row, and measures how much the memory use grows after all screens have been open. Takes the median of
/// several runs, because the number of characters in the arena varies.
/// </summary>
static class MemoryGrowthTrial
{
    /// <summary>Number of matches before the first measurement. They open all screens, which stay in memory.</summary>
    const int MatchesBeforeFirstMeasurement = 48;
    const int MatchesBeforeLastMeasurement = 64;

    static readonly string Script =
        $"until HomeScreenView; match-count 30; check-earnings; matches {MatchesBeforeFirstMeasurement}; print-memory; matches {MatchesBeforeLastMeasurement - MatchesBeforeFirstMeasurement}; print-memory";

    const string SameBotsConfiguration = """
        { "LimitBotsConfig": { "LimitBots_LevelsPerAddedBot": 0 } }
        """;

    /// <summary>Acceptable growth. Most of it is due to later arenas, which are larger and hold more land.</summary>
    const float MaxGrowthPercent = 5;

    public static int Run(int runs)
    {
        var configuration = Path.GetTempFileName();
        File.WriteAllText(configuration, SameBotsConfiguration);
        var growths = new List<(float Memory, float Components)>();
        var failed = 0;
        var gate = new Lock();
        Parallel.For(1, runs + 1, RunLauncher.SideBySide, seed =>
        {
            var output = new StringWriter();
            RunLauncher.RunInNewProcess(
                ["--seed", $"{seed}", "--config", configuration, "--do", Script],
                output
            );
            lock (gate)
                if (MemoryReport.Parse($"{output}") is [var first, var last])
                {
                    growths.Add(
                        (
                            GetGrowthPercent(first.Kilobytes, last.Kilobytes),
                            GetGrowthPercent(first.Components, last.Components)
                        )
                    );
                    Console.WriteLine($"seed {seed}: {first}; {last}");
                }
                else
                {
                    failed++;
                    Console.WriteLine($"seed {seed}: {output}");
                }
        });
        File.Delete(configuration);
        var (memory, components) = (
            GetMedian(growths.Select(growth => growth.Memory)),
            GetMedian(growths.Select(growth => growth.Components))
        );
        Console.WriteLine(
            $"From match {MatchesBeforeFirstMeasurement} to match {MatchesBeforeLastMeasurement}, memory grows by {memory:0.0} % and the number of components by {components:0.0} %"
        );
        return failed == 0 && Math.Max(memory, components) < MaxGrowthPercent ? 0 : 1;
    }

    static float GetGrowthPercent(float first, float last) => (last / first - 1) * 100;

    static float GetMedian(IEnumerable<float> values) =>
        values.Order().ToArray() is { Length: > 0 } sorted ? sorted[sorted.Length / 2] : 0;
}
