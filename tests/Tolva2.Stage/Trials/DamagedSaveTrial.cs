using System.Globalization;

namespace Tolva2.Stage;

/// <summary>
/// Damages what the game reads at its start: the saved state, the configuration, or one text of the store. It comes home each
/// time, says what it lost, and keeps the rest.
/// </summary>
static class DamagedSaveTrial
{
    static readonly int ProcessCount = RunLauncher.SideBySide.MaxDegreeOfParallelism;
    const int MaxExitCode = 100;

    /// <summary>The end of a match whose prizes nobody has taken yet. A full country would lead to the map next.</summary>
    const string StepsToMatchEnd = "begin; wait 1; own 10; finish 10; wait 0.05";

    /// <summary>On the map, and on the journey with an account and after a match for a team.</summary>
    static readonly (string Configuration, string Steps)[] PlaySessions =
    [
        (
            "{}",
            $"books; games 15; matches 8; conquer 2; clock +30; matches 4; chest Skin; wait 3; fidget 20; restart; until HomeScreenView; fill 20; {StepsToMatchEnd}"
        ),
        (
            """
            {
              "BattleRoyaleConfig": { "IsEnabled": true },
              "DataSavingConfig": { "IsEnabled": true },
              "JourneyConfig": { "IsEnabled": true }
            }
            """,
            $"server; until HomeScreenView; games 15; conquer 2; teams 1; matches 3; fidget 20; restart; server; until HomeScreenView; {StepsToMatchEnd}"
        ),
    ];

    public static int Run(int damageCount)
    {
        var harmful = PlaySessions.Sum(evening =>
            Run(damageCount / PlaySessions.Length, evening.Configuration, evening.Steps)
        );
        Console.WriteLine($"{damageCount} damages, {harmful} of them did harm");
        return harmful == 0 ? 0 : 1;
    }

    /// <summary>Answers how many damages to the state after an evening did harm.</summary>
    static int Run(int damageCount, string configuration, string steps)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-damages").FullName;
        var file = Path.Combine(folder, Damage.Configuration);
        File.WriteAllText(file, configuration);
        string[] evening = ["--save", folder, "--config", file, "--do", steps];
        if (RunLauncher.RunInNewProcess(evening, Console.Out) != 0)
            return damageCount;
        // On a slow disk the copy before the newest one may lack the end of the evening.
        Preferences.Open(folder);
        Preferences.SaveAndWait();
        Preferences.Close();
        var share = (damageCount + ProcessCount - 1) / ProcessCount;
        var codes = new int[ProcessCount];
        Parallel.For(0, ProcessCount, i =>
            codes[i] = RunLauncher.RunInNewProcess(
                ["--trial", $"damaged:{i * share},{share},{folder}"],
                Console.Out
            )
        );
        Directory.Delete(folder, recursive: true);
        return codes.Sum();
    }

    /// <summary>A part of the trial, all in one process; answers how many damages did harm.</summary>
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
