using System.Globalization;

namespace Tolva2.Stage;

/// <summary>
/// Players whose game is killed at any moment of their evening, and goes on from what was saved. Whatever they had earned must be
/// there.
/// </summary>
static class LivesTrial
{
    const int KillsPerLife = 50;
    const int MaxMillisecondsUntilKill = 4000;

    /// <summary>One in so many kills may come while the game still starts.</summary>
    const int KillsPerStartupKill = 5;

    static readonly DateTime StartTime = new(2026, 5, 1, 18, 0, 0, DateTimeKind.Utc);

    public static int Run(int kills)
    {
        var losses = 0;
        var lives = (kills + KillsPerLife - 1) / KillsPerLife;
        Parallel.For(0, lives, RunLauncher.SideBySide, life =>
            Interlocked.Add(
                ref losses,
                PlayLifeAndCountLosses(life, Math.Min(KillsPerLife, kills - life * KillsPerLife))
            )
        );
        Console.WriteLine($"{kills} kills, {losses} with a loss");
        return losses == 0 ? 0 : 1;
    }

    /// <summary>Answers how often something was lost.</summary>
    static int PlayLifeAndCountLosses(int life, int kills)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-interrupted").FullName;
        var notes = Path.Combine(folder, "fortune.txt");
        ProgressLog.LoggedProgress? before = null;
        var random = new Random(life);
        var losses = 0;
        for (var kill = 0; kill < kills; kill++)
        {
            File.Delete(notes);
            var mark = random.Next(KillsPerStartupKill) == 0 ? folder : notes;
            RunLauncher.RunAndKillAfter(
                mark,
                random.Next(MaxMillisecondsUntilKill),
                GetPlayArguments(folder, notes, life, kill)
            );
            if (ProgressLog.Read(notes) is not { } now)
                continue;
            var lost = before is null ? [] : ProgressLog.FindLosses(before.Saved, now.First);
            if (lost is not [] && ProgressLog.FindLosses(before!.Last, now.First) is not [])
            {
                losses++;
                Console.WriteLine($"life {life}, kill {kill}: {string.Join(", ", lost)}");
            }
            before = now;
        }
        Console.WriteLine(
            $"life {life}: {string.Join(", ", before?.Last.Where(entry => entry.Value != 0) ?? [])}"
        );
        Directory.Delete(folder, recursive: true);
        return losses;
    }

    static string[] GetPlayArguments(string folder, string notes, int life, int kill) =>
        [
            .. (string[])["--save", folder, "--fps", "30"],
            .. (string[])["--seed", $"{life * KillsPerLife + kill}"],
            .. (string[])
                ["--clock", StartTime.AddHours(kill).ToString("O", CultureInfo.InvariantCulture)],
            .. (string[])
                ["--do", $"until HomeScreenView; fortune {notes}; day {KillsPerLife} breaks brief"],
        ];
}
