namespace Tolva2.Stage;

/// <summary>Kills the game at any moment after a match: the prize that stood reached is paid once at the next start.</summary>
static class PrizeTrial
{
    const int MaxMillisecondsUntilKill = 1500;

    /// <summary>One prize, and no other way to gems.</summary>
    const string Configuration = """
        {
          "GameplayMilestonesConfig": {
            "FirstTimeAppearance": 1,
            "PredefinedPrizesV2Json": [{ "Prizes": [{ "Tap": "ge_01", "Position": 0.05 }] }]
          }
        }
        """;

    public static int Run(int kills)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-prizes").FullName;
        var configuration = Path.Combine(folder, "configuration.json");
        File.WriteAllText(configuration, Configuration);
        var balances = new int[kills];
        Parallel.For(0, kills, RunLauncher.SideBySide, i =>
            balances[i] = PlayMatchAndKill(Path.Combine(folder, $"{i}"), configuration, new(i))
        );
        Directory.Delete(folder, recursive: true);
        foreach (var group in balances.GroupBy(balance => balance).OrderBy(group => group.Key))
            Console.WriteLine($"{group.Key} gems {group.Count()} times");
        return balances.Distinct().Count() == 1 && balances[0] > 0 ? 0 : 1;
    }

    /// <summary>Answers the gems after the next start.</summary>
    static int PlayMatchAndKill(string folder, string configuration, Random random)
    {
        Directory.CreateDirectory(folder);
        var ended = Path.Combine(folder, "ended.json");
        string[] game = ["--save", folder, "--config", configuration, "--do"];
        RunLauncher.RunAndKillAfter(
            ended,
            random.Next(MaxMillisecondsUntilKill),
            [
                .. game,
                $"until HomeScreenView; tap Play; until GameScreenView; wait 1; own 10; finish 10; wait 0.05; state {ended}; wait 600",
            ]
        );
        var later = Path.Combine(folder, "later.json");
        RunLauncher.RunInNewProcess(
            [.. game, $"until HomeScreenView; wait 3; state {later}"],
            TextWriter.Null
        );
        return Json.Parse<Report>(File.ReadAllText(later))!.Wallet["GE"];
    }

    sealed record Report(Dictionary<string, int> Wallet);
}
