using System.Diagnostics;
using System.Globalization;

namespace Tolva2.Stage;

/// <summary>Kills a process that saves all the time. What it has reported as saved must be on the disk.</summary>
static class CrashWhileSavingTrial
{
    const string CounterKey = "counter";
    const string ReceiptKey = "receipt";

    public static int Run(int crashes)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-kills").FullName;
        var random = new Random(1);
        var lost = 0;
        for (var i = 0; i < crashes; i++)
        {
            var reported = CrashAndGetLastSavedNumber(folder, random.Next(20));
            Preferences.Open(folder);
            var (found, receipt) = (
                Preferences.GetInt(CounterKey),
                Preferences.GetString(ReceiptKey)
            );
            if (found >= reported && receipt == MakeLongText(found))
                continue;
            lost++;
            Console.WriteLine($"{reported} was reported as saved, but {found} was found");
        }
        Directory.Delete(folder, recursive: true);
        Console.WriteLine($"{crashes} crashes, {lost} lost data");
        return lost == 0 ? 0 : 1;
    }

    /// <summary>Saves rising numbers until this process is killed.</summary>
    public static int SaveUntilKilled(string folder)
    {
        Preferences.Open(folder);
        for (var n = Preferences.GetInt(CounterKey) + 1; ; n++)
        {
            Preferences.Set(CounterKey, n);
            Preferences.Set(ReceiptKey, MakeLongText(n));
            if (Preferences.SaveAndWait())
                Console.WriteLine(n);
        }
    }

    /// <summary>Returns the last number that the killed process has reported as saved, or 0 if there is none.</summary>
    static int CrashAndGetLastSavedNumber(string saveFolder, int millisecondsUntilCrash)
    {
        using var process = Process.Start(
            RunLauncher.MakeStartInfo(["--trial", $"save-until-killed:{saveFolder}"])
        )!;
        var last = process.StandardOutput.ReadLine();
        Thread.Sleep(millisecondsUntilCrash);
        process.Kill();
        while (process.StandardOutput.ReadLine() is { Length: > 0 } line)
            last = line;
        process.WaitForExit();
        return int.TryParse(last, CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    /// <summary>Returns a text that is long enough to slow down saving, so that the crash often hits it.</summary>
    static string MakeLongText(int number) => $"{number} {new string('x', 20_000)}";
}
