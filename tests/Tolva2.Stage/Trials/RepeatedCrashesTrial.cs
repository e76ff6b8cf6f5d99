using System.Globalization;

namespace Tolva2.Stage;

/// <summary>
/// Kills the game at random moments while somebody plays, and continues from the saved state. Everything that the player had
/// earned must still be there.
/// </summary>
static class RepeatedCrashesTrial
{
    const int KillsPerLife = 50;
    const int MaxMillisecondsUntilKill = 4000;

    /// <summary>One of this many crashes can happen while the game is still starting.</summary>
    const int KillsPerStartupKill = 5;

    static readonly DateTime StartTime = new(2026, 5, 1, 18, 0, 0, DateTimeKind.Utc);

    public static int Run(int crashes)
    {
        var losses = 0;
        var lives = (crashes + KillsPerLife - 1) / KillsPerLife;
        Parallel.For(0, lives, RunLauncher.SideBySide, life =>
            Interlocked.Add(
                ref losses,
                PlayAndCountProgressLosses(
                    life,
                    Math.Min(KillsPerLife, crashes - life * KillsPerLife)
                )
            )
        );
        Console.WriteLine($"{crashes} crashes, {losses} lost progress");
        return losses == 0 ? 0 : 1;
    }

    /// <summary>Returns how many crashes have cost the player some progress.</summary>
    static int PlayAndCountProgressLosses(int playerIndex, int crashes)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-interrupted").FullName;
        var notes = Path.Combine(folder, "fortune.txt");
        ProgressLog.LoggedProgress? before = null;
        var random = new Random(playerIndex);
        var losses = 0;
        for (var kill = 0; kill < crashes; kill++)
        {
            File.Delete(notes);
            var mark = random.Next(KillsPerStartupKill) == 0 ? folder : notes;
            RunLauncher.RunAndKillAfterFileAppears(
                mark,
                random.Next(MaxMillisecondsUntilKill),
                GetCommandLineArguments(folder, notes, playerIndex, kill)
            );
            if (ProgressLog.Read(notes) is not { } now)
                continue;
            var lost = before is null ? [] : ProgressLog.FindLostProgress(before.Saved, now.First);
            if (lost is not [] && ProgressLog.FindLostProgress(before!.Last, now.First) is not [])
            {
                losses++;
                Console.WriteLine($"player {playerIndex}, crash {kill}: {string.Join(", ", lost)}");
            }
            before = now;
        }
        Console.WriteLine(
            $"player {playerIndex}: {string.Join(", ", before?.Last.Where(entry => entry.Value != 0) ?? [])}"
        );
        Directory.Delete(folder, recursive: true);
        return losses;
    }

    static string[] GetCommandLineArguments(
        string saveFolder,
        string progressLogFile,
        int playerIndex,
        int crashIndex
    ) =>
        [
            .. (string[])["--save", saveFolder, "--fps", "30"],
            .. (string[])["--seed", $"{playerIndex * KillsPerLife + crashIndex}"],
            .. (string[])
                [
                    "--clock",
                    StartTime.AddHours(crashIndex).ToString("O", CultureInfo.InvariantCulture),
                ],
            .. (string[])
                [
                    "--do",
                    $"until HomeScreenView; record-earnings {progressLogFile}; day {KillsPerLife} waits brief",
                ],
        ];
}
