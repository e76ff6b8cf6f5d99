namespace Tolva2.Stage;

/// <summary>
/// Kills the game at a random moment while the player opens a chest with cards for heroes. At the next start, the player must
/// have everything from the chest exactly once.
/// </summary>
static class CrashWhileOpeningChestTrial
{
    const int MaxMillisecondsUntilKill = 3000;

    public static int Run(int crashes)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-chests").FullName;
        // This player still needs cards for some heroes, and gets coins instead of cards for the others.
        var start = Directory.CreateDirectory(Path.Combine(folder, "start")).FullName;
        RunLauncher.RunInNewProcess(
            [
                .. GetGameArguments(start),
                $"until HomeScreenView; simulate-heroes 30; state {Path.Combine(start, "state.json")}",
            ],
            TextWriter.Null
        );
        var results = new string[crashes];
        Parallel.For(0, crashes, RunLauncher.SideBySide, i =>
            results[i] = CrashAndReadInventory(start, Path.Combine(folder, $"{i}"), new(i))
        );
        var before = PlayerSave.ReadInventory(Path.Combine(start, "state.json"));
        Directory.Delete(folder, recursive: true);
        foreach (var group in results.GroupBy(result => result))
            Console.WriteLine($"{group.Count()} times {group.Key}");
        return results.Distinct().Count() == 1 && results[0] != before ? 0 : 1;
    }

    /// <summary>Kills the game while a chest is opened, and returns what the player has at the next start.</summary>
    static string CrashAndReadInventory(string originalSaveFolder, string saveFolder, Random random)
    {
        PlayerSave.Copy(originalSaveFolder, saveFolder);
        var won = Path.Combine(saveFolder, "won.json");
        RunLauncher.RunAndKillAfterFileAppears(
            won,
            random.Next(MaxMillisecondsUntilKill),
            [
                .. GetGameArguments(saveFolder),
                $"until HomeScreenView; open-chest Legendary; wait 0.05; state {won}; tap-chests; wait 600",
            ]
        );
        var later = Path.Combine(saveFolder, "later.json");
        RunLauncher.RunInNewProcess(
            [
                .. GetGameArguments(saveFolder),
                $"until HomeScreenView; wait 1; tap-chests; wait 1; state {later}",
            ],
            TextWriter.Null
        );
        return PlayerSave.ReadInventory(later);
    }

    static string[] GetGameArguments(string folder) => ["--save", folder, "--do"];
}
