namespace Tolva2.Stage;

/// <summary>
/// Kills the game at a random moment while the player buys something. At the next start, the player must have paid and own all of
/// it, or neither.
/// </summary>
static class CrashWhileBuyingTrial
{
    const int MaxMillisecondsUntilKill = 600;

    /// <summary>Gives the player heroes, gems, and a ticket that replaces waiting a few seconds.</summary>
    const string PreparationSteps =
        "match-count 6; until HomeScreenView; wait 1; simulate-heroes 1; debug Currencies AddGems 100; "
        + "debug Currencies AddSkipIts 1; tap Shop; wait 1";

    /// <summary>Steps that lead to an offer, and the button that buys it.</summary>
    static readonly (string Way, string Button)[] Purchases =
    [
        ("debug DynamicSpecialOffer GenerateAndForceShow", "BuyOffer"),
        ("tap Shop", "Gems1"),
        ("tap Shop", "Coins1"),
        ("tap Shop", "Cards1"),
        ("tap Shop", "FreeCards"),
        ("tap Shop", "FreeCoins"),
    ];

    public static int Run(int crashes)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-shop").FullName;
        var start = Path.Combine(folder, "start");
        RunGame(start, PreparationSteps);
        var before = PlayAndReadInventory(start, "wait 0");
        var bought = Array.ConvertAll(Purchases, purchase =>
        {
            var whole = Path.Combine(folder, purchase.Button);
            PlayerSave.Copy(start, whole);
            return PlayAndReadInventory(
                whole,
                $"{purchase.Way}; wait 1; tap {purchase.Button}; wait 20"
            );
        });
        var results = new string[crashes];
        Parallel.For(0, crashes, RunLauncher.SideBySide, i =>
            results[i] = CrashAndReadInventory(start, Path.Combine(folder, $"{i}"), i)
        );
        Directory.Delete(folder, recursive: true);
        var isSound = bought.All(after => after != before);
        for (var i = 0; i < Purchases.Length; i++)
        {
            var own = results.Where((_, kill) => kill % Purchases.Length == i).ToArray();
            var (none, all) = (own.Count(r => r == before), own.Count(r => r == bought[i]));
            Console.WriteLine(
                $"{Purchases[i].Button}: {none} times not bought, {all} times bought, {own.Length - none - all} times something else"
            );
            isSound &= none + all == own.Length;
        }
        return isSound ? 0 : 1;
    }

    /// <summary>Kills the game during a purchase, and returns what the player has at the next start.</summary>
    static string CrashAndReadInventory(
        string originalSaveFolder,
        string saveFolder,
        int crashIndex
    )
    {
        PlayerSave.Copy(originalSaveFolder, saveFolder);
        var ready = Path.Combine(saveFolder, "ready.json");
        var purchase = Purchases[crashIndex % Purchases.Length];
        RunLauncher.RunAndKillAfterFileAppears(
            ready,
            new Random(crashIndex).Next(MaxMillisecondsUntilKill),
            [
                .. GetGameArguments(saveFolder),
                $"until HomeScreenView; wait 1; {purchase.Way}; wait 1; state {ready}; "
                    + $"tap {purchase.Button}; wait 600",
            ]
        );
        return PlayAndReadInventory(saveFolder, "wait 0");
    }

    /// <summary>Runs the steps, and returns what the player has afterwards.</summary>
    static string PlayAndReadInventory(string saveFolder, string steps)
    {
        var state = Path.Combine(saveFolder, "state.json");
        RunGame(saveFolder, $"until HomeScreenView; wait 1; {steps}; state {state}");
        return PlayerSave.ReadInventory(state);
    }

    static void RunGame(string folder, string steps) =>
        RunLauncher.RunInNewProcess([.. GetGameArguments(folder), steps], TextWriter.Null);

    static string[] GetGameArguments(string folder) => ["--save", folder, "--do"];
}
