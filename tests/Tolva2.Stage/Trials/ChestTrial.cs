namespace Tolva2.Stage;

/// <summary>
/// Kills the game at any moment while a chest of characters is opened: after the next start the player has all of it, and has it
/// once.
/// </summary>
static class ChestTrial
{
    const int MaxMillisecondsUntilKill = 3000;

    public static int Run(int kills)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-chests").FullName;
        // Somebody whose cards are worth something here and nothing but coins there.
        var start = Directory.CreateDirectory(Path.Combine(folder, "start")).FullName;
        RunLauncher.RunInNewProcess(
            [
                .. Game(start),
                $"until HomeScreenView; collect 30; state {Path.Combine(start, "state.json")}",
            ],
            TextWriter.Null
        );
        var results = new string[kills];
        Parallel.For(0, kills, RunLauncher.SideBySide, i =>
            results[i] = OpenChestAndKill(start, Path.Combine(folder, $"{i}"), new(i))
        );
        var before = PlayerSave.ReadBelongings(Path.Combine(start, "state.json"));
        Directory.Delete(folder, recursive: true);
        foreach (var group in results.GroupBy(result => result))
            Console.WriteLine($"{group.Count()} times {group.Key}");
        return results.Distinct().Count() == 1 && results[0] != before ? 0 : 1;
    }

    /// <summary>Answers what the player has after the next start.</summary>
    static string OpenChestAndKill(string startFolder, string folder, Random random)
    {
        PlayerSave.Copy(startFolder, folder);
        var won = Path.Combine(folder, "won.json");
        RunLauncher.RunAndKillAfter(
            won,
            random.Next(MaxMillisecondsUntilKill),
            [
                .. Game(folder),
                $"until HomeScreenView; chest Legendary; wait 0.05; state {won}; chests; wait 600",
            ]
        );
        var later = Path.Combine(folder, "later.json");
        RunLauncher.RunInNewProcess(
            [.. Game(folder), $"until HomeScreenView; wait 1; chests; wait 1; state {later}"],
            TextWriter.Null
        );
        return PlayerSave.ReadBelongings(later);
    }

    static string[] Game(string folder) => ["--save", folder, "--do"];
}
