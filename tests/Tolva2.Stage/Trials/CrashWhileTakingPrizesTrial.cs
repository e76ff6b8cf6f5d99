namespace Tolva2.Stage;

/// <summary>
/// Kills the game at a random moment in the chest room or on the ladder of rewards. The player must have got a prize for each key
/// and ticket that is gone, and for each step of the ladder.
/// </summary>
static class CrashWhileTakingPrizesTrial
{
    /// <summary>Latest time of the crash. The steps below take about this long after writing their first file.</summary>
    const int MaxMillisecondsUntilKill = 350;

    const int GemsPerPrize = 2;
    const int Keys = 3;
    const int Chests = 9;

    /// <summary>Number of tickets that the player has before the first step of the ladder.</summary>
    const int LadderTickets = 5;

    const string StartTime = "2026-05-03T12:00:00Z";

    /// <summary>All prizes are equal, and every second step of the ladder costs a ticket.</summary>
    const string Configuration = """
        {
          "CharacterPowersConfig": { "IsEnabled": true },
          "ChestroomV2Config": { "Taps": ["ge_01"], "CharactersBestPrizeTap": "ge_01", "FirstTimeAppearance": 4 },
          "EndlessRewardsConfig": {
            "FirstTimeAppearance": 4,
            "TapsJson": [["ge_01"], ["ge_01"], ["ge_01"], ["ge_01"], ["ge_01"], ["ge_01"], ["ge_01"], ["ge_01"], ["ge_01"], ["ge_01"]],
            "Sinks": ["free", "rv", "free", "iap_01", "free", "rv", "free", "iap_01", "free", "rv"]
          }
        }
        """;

    const string ChestRoomSteps =
        "until HomeScreenView; match-count 5; debug Currencies AddSkipIts 2; "
        + "debug Chestroom Add1Key; debug Chestroom Add1Key; debug Chestroom Add1Key; "
        + "tap Settings; wait 1; key Escape; until ChestroomScreenView; wait 1; "
        + "tap Chest1; tap Chest2; tap Chest3; wait 4; state {0}; "
        + "tap MoreKeys; wait 1; tap Chest4; wait 1; tap Chest5; wait 1; tap Chest6; wait 4; "
        + "tap MoreKeys; wait 1; tap Chest7; wait 1; tap Chest8; wait 1; tap Chest9; wait 600";

    const string LadderSteps =
        "until HomeScreenView; match-count 5; debug Currencies AddSkipIts 5; restart; "
        + "until HomeScreenView; wait 1; tap EndlessRewards; wait 1; state {0}; "
        + "tap TakeStep; wait 3; tap TakeStep; wait 3; tap TakeStep; wait 3; tap TakeStep; wait 3; "
        + "tap TakeStep; wait 3; tap TakeStep; wait 3; tap TakeStep; wait 3; tap TakeStep; wait 600";

    public static int Run(int crashes)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-treats").FullName;
        var configuration = Path.Combine(folder, "configuration.json");
        File.WriteAllText(configuration, Configuration);
        Parallel.For(0, crashes, RunLauncher.SideBySide, i =>
        {
            var save = GetSaveFolder(i);
            var mark = Path.Combine(Directory.CreateDirectory(save).FullName, "mark.json");
            RunLauncher.RunAndKillAfterFileAppears(
                mark,
                new Random(i).Next(MaxMillisecondsUntilKill),
                [
                    "--save",
                    save,
                    "--config",
                    configuration,
                    "--clock",
                    StartTime,
                    "--do",
                    string.Format(null, CrashesInChestRoom(i) ? ChestRoomSteps : LadderSteps, mark),
                ]
            );
        });
        var results = new List<(string Moment, bool IsRight)>();
        for (var i = 0; i < crashes; i++)
        {
            Preferences.Open(GetSaveFolder(i));
            results.Add(CrashesInChestRoom(i) ? CheckChestRoomSave() : CheckPrizeLadderSave());
        }
        Directory.Delete(folder, recursive: true);
        foreach (var group in results.GroupBy(result => result).OrderBy(group => group.Key))
            Console.WriteLine(
                $"{group.Count()} times {group.Key.Moment}: {(group.Key.IsRight ? "correct" : "WRONG")}"
            );
        return results.TrueForAll(result => result.IsRight) ? 0 : 1;

        string GetSaveFolder(int crashIndex) => Path.Combine(folder, $"{crashIndex}");
    }

    static bool CrashesInChestRoom(int crashIndex) => crashIndex % 2 == 0;

    /// <summary>Checks that the player can still open each closed chest. A ticket buys three keys.</summary>
    static (string Moment, bool IsRight) CheckChestRoomSave()
    {
        var opened = ReadSavedBalance(Currency.GE) / GemsPerPrize;
        var bought = Preferences.GetInt("Zandor_Bought_Key");
        return (
            $"{opened} chests open, {bought} keys left",
            opened + bought + Keys * ReadSavedBalance(Currency.SK) == Chests
        );
    }

    static (string Moment, bool IsRight) CheckPrizeLadderSave()
    {
        var taken = Preferences.GetInt("Opti.ER.LastRedeemedPrize");
        return (
            $"{taken} steps taken, {ReadSavedBalance(Currency.GE)} gems and {ReadSavedBalance(Currency.SK)} tickets",
            ReadSavedBalance(Currency.GE) == taken * GemsPerPrize
                && ReadSavedBalance(Currency.SK) == LadderTickets - taken / 2
        );
    }

    static int ReadSavedBalance(Currency currency) =>
        int.TryParse(Preferences.GetString($"Currency.{currency}"), out var balance) ? balance : 0;
}
