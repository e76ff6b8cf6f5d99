using System.Globalization;

namespace Tolva2.Stage;

/// <summary>
/// Damages what the game reads at its start: the saved state, the configuration, or one text of the store. It comes home each
/// time, says what it lost, and keeps the rest.
/// </summary>
static class DamageTrial
{
    const int Processes = 4;
    const int HighestExitCode = 100;

    /// <summary>Some matches, and the end of one whose prizes nobody has taken yet. A full country would lead to the map next.</summary>
    const string Evening =
        "books; matches 8; clock +30; matches 4; chest Skin; wait 3; fidget 20; restart; "
        + "until HomeScreenView; fill 20; begin; wait 1; own 10; finish 10; wait 0.05";

    public static int Run(int damages)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-damages").FullName;
        if (Runs.StartAgain(["--save", folder, "--do", Evening], Console.Out) != 0)
            return 1;
        // On a slow disk the copy before the newest one may lack the end of the evening.
        Preferences.Open(folder);
        Preferences.SaveNow();
        Preferences.Close();
        File.WriteAllText(Path.Combine(folder, Damage.Configuration), RandomConfiguration.Draw(1));
        var share = (damages + Processes - 1) / Processes;
        var codes = new int[Processes];
        Parallel.For(0, Processes, i =>
            codes[i] = Runs.StartAgain(
                ["--trial", $"damaged:{i * share},{share},{folder}"],
                Console.Out
            )
        );
        Directory.Delete(folder, recursive: true);
        Console.WriteLine($"{share * Processes} damages, {codes.Sum()} of them did harm");
        return codes.Sum() == 0 ? 0 : 1;
    }

    /// <summary>A part of the trial, all in one process; answers how many damages did harm.</summary>
    public static int RunPart(string part)
    {
        var words = part.Split(',', 3);
        var first = int.Parse(words[0], CultureInfo.InvariantCulture);
        var count = int.Parse(words[1], CultureInfo.InvariantCulture);
        var harmed = 0;
        for (var seed = first; seed < first + count; seed++)
        {
            using var start = new DamagedStart(words[2], new(seed));
            if (start.Complaint is not { } complaint)
                continue;
            harmed++;
            Console.WriteLine($"{seed}, {start.Damage}: {complaint}");
        }
        return Math.Min(harmed, HighestExitCode);
    }
}
