namespace Tolva2.Stage;

/// <summary>
/// Opens every view and plays a match of each mode in a wide window. The edge of the canvas must not cut anything off.
/// </summary>
static class CutOffElementsTrial
{
    /// <summary>Has the shape of most monitors, but few pixels, so that drawing is fast.</summary>
    const string WindowSize = "320x180";

    const string MatchSteps = "autopilot on; invincible; wait 20; finish 100; until";

    static readonly (string Steps, bool UseAlternativeConfig)[] Visits =
    [
        ("open-views", false),
        ("open-views", true),
        ("day 0; tap Shop; wait 1; tap Heroes; wait 1; tap World; wait 1; tap Home; wait 1", false),
        (
            "day 0; tap Shop; wait 1; tap Skins; wait 1; tap PowerUps; wait 1; tap World; wait 1",
            true
        ),
        ($"start-match; {MatchSteps} LevelEndScreenView; wait 10", false),
        ($"start-match; {MatchSteps} JourneyLevelEndScreenView; wait 10", true),
        ($"day 0; start-quest; start-match; {MatchSteps} LevelEndScreenView; wait 10", false),
        (
            "autopilot on; start-match; wait 3; debug Gameplay FillEverything; until BonusGameScreenView; until LevelEndScreenView 90; wait 10",
            false
        ),
        ("team-battles 1", false),
        ("battle-royale 1", false),
    ];

    /// <param name="repetitions">How often to repeat everything, each time with another seed.</param>
    public static int Run(int repetitions)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-edges").FullName;
        var player = new LateGamePlayer(folder);
        var failed = 0;
        Parallel.For(0, repetitions * Visits.Length, RunLauncher.SideBySide, i =>
        {
            var (steps, useAlternativeConfig) = Visits[i % Visits.Length];
            var seed = $"{i / Visits.Length + 1}";
            var code = player.PlayFromSave(
                $"check-cut-off-elements; until HomeScreenView; {steps}",
                useAlternativeConfig,
                ["--window", WindowSize, "--seed", seed]
            );
            if (code == 0)
                return;
            Interlocked.Increment(ref failed);
            Console.WriteLine($"seed {seed} failed: {steps}");
        });
        Directory.Delete(folder, recursive: true);
        Console.WriteLine($"{repetitions * Visits.Length} visits, {failed} failed");
        return failed == 0 ? 0 : 1;
    }
}
