using System.Globalization;

namespace Tolva2.Stage;

/// <summary>
/// Damages the saved state, the configuration or a single value, and starts the game with it. The game must reach the home
/// screen, report what it has lost, and keep the rest.
/// </summary>
static class DamagedSaveTrial
{
    static readonly int ProcessCount = RunLauncher.SideBySide.MaxDegreeOfParallelism;
    const int MaxExitCode = 100;

    /// <summary>Ends a match before its prizes are claimed. The country is not complete, so the map does not open.</summary>
    const string StepsToMatchEnd = "start-match; wait 1; own 10; finish 10; wait 0.05";

    /// <summary>What the player does before the damage: once on the map, and once on the journey with an account.</summary>
    static readonly (string Configuration, string Steps)[] PlaySessions =
    [
        (
            "{}",
            $"check-earnings; match-count 15; matches 8; conquer 2; clock +30; matches 4; open-chest Skin; wait 3; random-clicks 20; restart; until HomeScreenView; fill 20; {StepsToMatchEnd}"
        ),
        (
            """
            {
              "BattleRoyaleConfig": { "IsEnabled": true },
              "DataSavingConfig": { "IsEnabled": true },
              "JourneyConfig": { "IsEnabled": true }
            }
            """,
            $"server; until HomeScreenView; match-count 15; conquer 2; team-battles 1; matches 3; random-clicks 20; restart; server; until HomeScreenView; {StepsToMatchEnd}"
        ),
    ];

    public static int Run(int damageCount)
    {
        var harmful = PlaySessions.Sum(evening =>
            Run(damageCount / PlaySessions.Length, evening.Configuration, evening.Steps)
        );
        Console.WriteLine($"{damageCount} damages, {harmful} caused problems");
        return harmful == 0 ? 0 : 1;
    }

    /// <summary>Plays the steps, damages copies of the saved state, and returns how many damages caused a problem.</summary>
    static int Run(int damageCount, string configuration, string steps)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-damages").FullName;
        var file = Path.Combine(folder, Damage.Configuration);
        File.WriteAllText(file, configuration);
        string[] evening = ["--save", folder, "--config", file, "--do", steps];
        if (RunLauncher.RunInNewProcess(evening, Console.Out) != 0)
            return damageCount;
        // Saves again, because on a slow disk the backup may lack the last changes.
        Preferences.Open(folder);
        Preferences.SaveAndWait();
        Preferences.Close();
        var share = (damageCount + ProcessCount - 1) / ProcessCount;
        var codes = new int[ProcessCount];
        Parallel.For(0, ProcessCount, i =>
            codes[i] = RunLauncher.RunInNewProcess(
                ["--trial", $"damaged-saves-part:{i * share},{share},{folder}"],
                Console.Out
            )
        );
        Directory.Delete(folder, recursive: true);
        return codes.Sum();
    }

    /// <summary>Tests some of the damages. Returns how many caused a problem, as the exit code of this process.</summary>
    public static int RunAsChildProcess(string arguments)
    {
        var words = arguments.Split(',', 3);
        var first = int.Parse(words[0], CultureInfo.InvariantCulture);
        var count = int.Parse(words[1], CultureInfo.InvariantCulture);
        var harmed = 0;
        for (var seed = first; seed < first + count; seed++)
        {
            using var start = new GameWithDamagedSave(words[2], new(seed));
            if (start.Problem is not { } complaint)
                continue;
            harmed++;
            Console.WriteLine($"{seed}, {start.Damage}: {complaint}");
        }
        return Math.Min(harmed, MaxExitCode);
    }
}
