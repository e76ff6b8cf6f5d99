namespace Tolva2.Stage;

/// <summary>What a player has, for trials that begin with it again and again and compare it afterwards.</summary>
static class Belongings
{
    /// <summary>Gives the saved game of a player to another one.</summary>
    public static void Copy(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (var file in Directory.GetFiles(from, "*").Where(file => !file.EndsWith(".json")))
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
    }

    /// <summary>Characters and wallet, as the step "state" wrote them.</summary>
    public static string Read(string file)
    {
        var report = Json.Parse<Report>(File.ReadAllText(file))!;
        return string.Join(
            "; ",
            report
                .Characters.Select(entry => $"{entry.Key} {entry.Value}")
                .Concat(report.Wallet.Select(entry => $"{entry.Value} {entry.Key}"))
        );
    }

    sealed record Report(Dictionary<string, string> Characters, Dictionary<string, long> Wallet);
}
