using System.Diagnostics;
using System.Globalization;

namespace Tolva2.Stage;

/// <summary>
/// Kills a process that saves without pause, again and again: what it reported as written must be there afterwards.
/// </summary>
static class CrashWhileSavingTrial
{
    const string Counter = "counter";
    const string Receipt = "receipt";

    public static int Run(int crashes)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-kills").FullName;
        var random = new Random(1);
        var lost = 0;
        for (var i = 0; i < crashes; i++)
        {
            var reported = CrashAndGetLastSavedNumber(folder, random.Next(20));
            Preferences.Open(folder);
            var (found, receipt) = (Preferences.GetInt(Counter), Preferences.GetString(Receipt));
            if (found >= reported && receipt == MakeLongText(found))
                continue;
            lost++;
            Console.WriteLine($"{reported} was reported written, {found} was found");
        }
        Directory.Delete(folder, recursive: true);
        Console.WriteLine($"{crashes} kills, {lost} with a loss");
        return lost == 0 ? 0 : 1;
    }

    /// <summary>The life of the process that is killed.</summary>
    public static int SaveUntilKilled(string folder)
    {
        Preferences.Open(folder);
        for (var n = Preferences.GetInt(Counter) + 1; ; n++)
        {
            Preferences.Set(Counter, n);
            Preferences.Set(Receipt, MakeLongText(n));
            if (Preferences.SaveAndWait())
                Console.WriteLine(n);
        }
    }

    /// <summary>Answers the last number that the process reported before it was killed.</summary>
    static int CrashAndGetLastSavedNumber(string saveFolder, int millisecondsUntilCrash)
    {
        using var process = Process.Start(
            RunLauncher.MakeStartInfo(["--trial", $"write:{saveFolder}"])
        )!;
        var last = process.StandardOutput.ReadLine();
        Thread.Sleep(millisecondsUntilCrash);
        process.Kill();
        while (process.StandardOutput.ReadLine() is { Length: > 0 } line)
            last = line;
        process.WaitForExit();
        return int.TryParse(last, CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    /// <summary>A text long enough that a write takes a moment.</summary>
    static string MakeLongText(int number) => $"{number} {new string('x', 20_000)}";
}
