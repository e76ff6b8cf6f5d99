using System.Diagnostics;
using System.Globalization;

namespace Tolva2.Stage;

/// <summary>
/// Plays a match of some seconds with each value of the configuration as far off as it can be. Nothing may hang, and nothing
/// may log an error.
/// </summary>
static class ExtremeSettingsTrial
{
    const int ProcessCount = 3;

    /// <summary>Enough matches for all that comes later.</summary>
    const string PreparationSteps = "until HomeScreenView; day 16";

    /// <summary>Nobody needs a tenth of that, even on a busy machine.</summary>
    static readonly TimeSpan MaxWaitTime = TimeSpan.FromSeconds(40);

    public static int Run(int secondsPerMatch)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-extremes").FullName;
        if (
            RunLauncher.RunInNewProcess(
                ["--save", folder, "--do", PreparationSteps],
                TextWriter.Null
            ) != 0
        )
            return 1;
        var extremes = ExtremeSetting.FindAll(out var refused);
        var harmful = 0;
        Parallel.For(0, ProcessCount, first =>
        {
            for (var i = first; i < extremes.Count; )
                foreach (var complaint in FindProblemsInChildProcess(i, secondsPerMatch, folder))
                {
                    if (complaint != "")
                    {
                        Interlocked.Increment(ref harmful);
                        Console.WriteLine($"{extremes[i]}: {complaint}");
                    }
                    i += ProcessCount;
                }
        });
        Directory.Delete(folder, recursive: true);
        Console.WriteLine(
            $"{extremes.Count + refused} extremes: {refused} refused, {extremes.Count} played, {harmful} of them did harm"
        );
        return harmful == 0 ? 0 : 1;
    }

    /// <summary>A part of the trial, all in one process: a line for each extreme, which is empty where nothing happened.</summary>
    public static int RunAsChildProcess(string arguments)
    {
        var words = arguments.Split(',', 3);
        var seconds = int.Parse(words[1], CultureInfo.InvariantCulture);
        var extremes = ExtremeSetting.FindAll(out _);
        for (
            var i = int.Parse(words[0], CultureInfo.InvariantCulture);
            i < extremes.Count;
            i += ProcessCount
        )
            Console.WriteLine(Play(extremes[i], seconds, words[2]));
        return 0;
    }

    /// <summary>Plays one extreme after another, until all are done or one of them hangs.</summary>
    static IEnumerable<string> FindProblemsInChildProcess(
        int firstSettingIndex,
        int secondsPerMatch,
        string saveFolder
    )
    {
        using var process = Process.Start(
            RunLauncher.MakeStartInfo([
                "--trial",
                $"extreme:{firstSettingIndex},{secondsPerMatch},{saveFolder}",
            ])
        )!;
        while (true)
        {
            var line = process.StandardOutput.ReadLineAsync();
            if (!line.Wait(MaxWaitTime))
            {
                process.Kill();
                yield return "hangs";
                yield break;
            }
            if (line.Result is not { } complaint)
                break;
            yield return complaint;
        }
        process.WaitForExit();
        if (process.ExitCode != 0)
            yield return "ends the program";
    }

    static string Play(ExtremeSetting extreme, int seconds, string originalFolder)
    {
        var folder = ShortGame.CopyToTemporaryFolder(originalFolder);
        var configuration = Path.Combine(folder, "extreme.json");
        File.WriteAllText(configuration, extreme.ConfigurationJson);
        Dice.Seed(1);
        using var game = new ShortGame(folder, configuration);
        if (!game.ReachedHomeScreen)
            return "the game does not come home";
        // What the game says while it reads the value is no harm, but an accident is.
        game.LoggedProblems.RemoveAll(entry => entry.Exception is null);
        if (!ShortGame.PlayMatch(seconds))
            return "the match does not end";
        return
            game.LoggedProblems.Find(entry => entry.Level == LogLevel.Error)
                is { Message: { } text } error
            ? $"{text} {error.Exception?.Message}".Split('\n')[0]
            : "";
    }
}
