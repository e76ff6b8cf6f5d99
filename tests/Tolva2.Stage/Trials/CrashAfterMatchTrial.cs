namespace Tolva2.Stage;

/// <summary>Kills the game at a random moment after a match. The player must get the prize exactly once.</summary>
static class CrashAfterMatchTrial
{
    const int MaxMillisecondsUntilKill = 1500;

    /// <summary>A single prize, so that the player cannot get gems in any other way.</summary>
    const string Configuration = """
        {
          "GameplayMilestonesConfig": {
            "FirstTimeAppearance": 1,
            "PredefinedPrizesV2Json": [{ "Prizes": [{ "Tap": "ge_01", "Position": 0.05 }] }]
          }
        }
        """;

    public static int Run(int crashes)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-prizes").FullName;
        var configuration = Path.Combine(folder, "configuration.json");
        File.WriteAllText(configuration, Configuration);
        var balances = new int[crashes];
        Parallel.For(0, crashes, RunLauncher.SideBySide, i =>
            balances[i] = CrashAndReadGems(Path.Combine(folder, $"{i}"), configuration, new(i))
        );
        Directory.Delete(folder, recursive: true);
        foreach (var group in balances.GroupBy(balance => balance).OrderBy(group => group.Key))
            Console.WriteLine($"{group.Count()} times {group.Key} gems");
        return balances.Distinct().Count() == 1 && balances[0] > 0 ? 0 : 1;
    }

    /// <summary>Returns how many gems the player has at the next start.</summary>
    static int CrashAndReadGems(string saveFolder, string configuration, Random random)
    {
        Directory.CreateDirectory(saveFolder);
        var ended = Path.Combine(saveFolder, "ended.json");
        string[] game = ["--save", saveFolder, "--config", configuration, "--do"];
        RunLauncher.RunAndKillAfterFileAppears(
            ended,
            random.Next(MaxMillisecondsUntilKill),
            [
                .. game,
                $"until HomeScreenView; tap Play; until GameScreenView; wait 1; own 10; finish 10; wait 0.05; state {ended}; wait 600",
            ]
        );
        var later = Path.Combine(saveFolder, "later.json");
        RunLauncher.RunInNewProcess(
            [.. game, $"until HomeScreenView; wait 3; state {later}"],
            TextWriter.Null
        );
        return Json.Parse<StateFileContent>(File.ReadAllText(later))!.Wallet["GE"];
    }

    sealed record StateFileContent(Dictionary<string, int> Wallet);
}
