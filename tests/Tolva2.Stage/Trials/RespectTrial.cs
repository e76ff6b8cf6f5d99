namespace Tolva2.Stage;

/// <summary>How a careful player does in a match without powers, among bots that have some, and with a new character among them.</summary>
static class RespectTrial
{
    const int MatchesEach = 4;

    static readonly (string Name, string Configuration, string First)[] Worlds =
    [
        ("without powers", """{ "CharacterPowersConfig": { "IsEnabled": false } }""", ""),
        ("a classic skin", "{}", ""),
        ("a new character", "{}", "character cubby; "),
    ];

    public static int Run(int players)
    {
        Console.WriteLine("| | a match lasts | ends with |");
        Console.WriteLine("| --- | --- | --- |");
        return Array.TrueForAll(Worlds, world => Play(world, players)) ? 0 : 1;
    }

    static bool Play((string Name, string Configuration, string First) world, int players)
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, world.Configuration);
        var days = new DaySummary?[players];
        Parallel.For(0, players, RunLauncher.SideBySide, player =>
        {
            var output = new StringWriter();
            string[] args = ["--config", file, "--seed", $"{player + 1}", "--fps", "30"];
            RunLauncher.RunInNewProcess(
                [.. args, "--do", $"until HomeScreenView; {world.First}day {MatchesEach}"],
                output
            );
            days[player] = DaySummary.Parse($"{output}");
            if (days[player] is null)
                Console.WriteLine($"seed {player + 1}, {world.Name}: {output}");
        });
        File.Delete(file);
        var played = days.OfType<DaySummary>().ToArray();
        Console.WriteLine(
            $"| {world.Name} | {Median(played, day => day.SecondsInMatch):0} s | "
                + $"{Median(played, day => day.Percent):0.0} % |"
        );
        return played.Length == players;
    }

    /// <summary>Of an average match of each player.</summary>
    static float Median(DaySummary[] days, Func<DaySummary, float> figure)
    {
        var sorted = days.Select(day => figure(day) / Math.Max(1, day.Matches)).Order().ToArray();
        return sorted.Length == 0 ? 0 : sorted[sorted.Length / 2];
    }
}
