namespace Tolva2.Stage;

/// <summary>
/// Compares how far a careful player gets in a match without powers, against bots with powers, and with a new hero.
/// </summary>
static class PowerBalanceTrial
{
    const int MatchesPerPlayer = 4;

    static readonly (string Name, string Configuration, string First)[] Setups =
    [
        ("without powers", """{ "CharacterPowersConfig": { "IsEnabled": false } }""", ""),
        ("a classic skin", "{}", ""),
        ("a new character", "{}", "hero cubby; "),
    ];

    public static int Run(int players)
    {
        Console.WriteLine("| player | length of a match | land at its end |");
        Console.WriteLine("| --- | --- | --- |");
        return Array.TrueForAll(Setups, setup => Play(setup, players)) ? 0 : 1;
    }

    static bool Play((string Name, string Configuration, string First) setup, int players)
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, setup.Configuration);
        var days = new DaySummary?[players];
        Parallel.For(0, players, RunLauncher.SideBySide, player =>
        {
            var output = new StringWriter();
            string[] args = ["--config", file, "--seed", $"{player + 1}", "--fps", "30"];
            RunLauncher.RunInNewProcess(
                [.. args, "--do", $"until HomeScreenView; {setup.First}day {MatchesPerPlayer}"],
                output
            );
            days[player] = DaySummary.Parse($"{output}");
            if (days[player] is null)
                Console.WriteLine($"seed {player + 1}, {setup.Name}: {output}");
        });
        File.Delete(file);
        var played = days.OfType<DaySummary>().ToArray();
        Console.WriteLine(
            $"| {setup.Name} | {GetMedianPerMatch(played, day => day.SecondsInMatch):0} s | "
                + $"{GetMedianPerMatch(played, day => day.TotalLandPercent):0.0} % |"
        );
        return played.Length == players;
    }

    /// <summary>Calculates the average match of each player, and returns the median of the players.</summary>
    static float GetMedianPerMatch(DaySummary[] days, Func<DaySummary, float> getValue)
    {
        var sorted = days.Select(day => getValue(day) / Math.Max(1, day.Matches)).Order().ToArray();
        return sorted.Length == 0 ? 0 : sorted[sorted.Length / 2];
    }
}
