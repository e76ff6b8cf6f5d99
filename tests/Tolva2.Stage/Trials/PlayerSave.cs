namespace Tolva2.Stage;

/// <summary>Copies a saved state, so that a trial can use it many times, and reads what the player owns.</summary>
static class PlayerSave
{
    /// <summary>Copies a saved state, but not the JSON files that a trial has written next to it.</summary>
    public static void Copy(string sourceFolder, string targetFolder)
    {
        Directory.CreateDirectory(targetFolder);
        foreach (
            var file in Directory.GetFiles(sourceFolder, "*").Where(file => !file.EndsWith(".json"))
        )
            File.Copy(file, Path.Combine(targetFolder, Path.GetFileName(file)));
    }

    /// <summary>Returns the player's heroes and currencies, from a file that the step "state" has written.</summary>
    public static string ReadInventory(string stateFile)
    {
        var report = Json.Parse<StateFileContent>(File.ReadAllText(stateFile))!;
        return string.Join(
            "; ",
            report
                .Characters.Select(entry => $"{entry.Key} {entry.Value}")
                .Concat(report.Wallet.Select(entry => $"{entry.Value} {entry.Key}"))
        );
    }

    sealed record StateFileContent(
        Dictionary<string, string> Characters,
        Dictionary<string, long> Wallet
    );
}
