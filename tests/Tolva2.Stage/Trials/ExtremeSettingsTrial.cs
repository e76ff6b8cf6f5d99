using System.Diagnostics;
using System.Globalization;

namespace Tolva2.Stage;

/// <summary>Plays a short match with each setting at extreme values. The game must not hang or log an error.</summary>
static class ExtremeSettingsTrial
{
    const int ProcessCount = 3;

    /// <summary>Plays enough matches to unlock all features.</summary>
    const string PreparationSteps = "until HomeScreenView; day 16";

    /// <summary>After this time, a match counts as hanging. Normally, it takes less than a tenth of it.</summary>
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
            $"{extremes.Count + refused} extreme values: {refused} refused by the game, {extremes.Count} played, {harmful} caused problems"
        );
        return harmful == 0 ? 0 : 1;
    }

    /// <summary>Tests some of the settings. Prints a line for each, which is empty if there is no problem.</summary>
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

    /// <summary>Returns the problem of each setting, or an empty text. Stops if a setting hangs or ends the process.</summary>
    static IEnumerable<string> FindProblemsInChildProcess(
        int firstSettingIndex,
        int secondsPerMatch,
        string saveFolder
    )
    {
        using var process = Process.Start(
            RunLauncher.MakeStartInfo([
                "--trial",
                $"extreme-settings-part:{firstSettingIndex},{secondsPerMatch},{saveFolder}",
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
            yield return "ends the process";
    }

    static string Play(ExtremeSetting extreme, int seconds, string originalFolder)
    {
        var folder = ShortGame.CopyToTemporaryFolder(originalFolder);
        var configuration = Path.Combine(folder, "extreme.json");
        File.WriteAllText(configuration, extreme.ConfigurationJson);
        Dice.Seed(1);
        using var game = new ShortGame(folder, configuration);
        if (!game.ReachedHomeScreen)
            return "the home screen does not open";
        // At its start, the game may complain about the value, but must not throw an exception.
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
