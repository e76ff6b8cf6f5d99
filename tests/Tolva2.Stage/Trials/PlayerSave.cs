namespace Tolva2.Stage;

/// <summary>What a player has, for trials that begin with it again and again and compare it afterwards.</summary>
static class PlayerSave
{
    /// <summary>Gives the saved game of a player to another one.</summary>
    public static void Copy(string sourceFolder, string targetFolder)
    {
        Directory.CreateDirectory(targetFolder);
        foreach (
            var file in Directory.GetFiles(sourceFolder, "*").Where(file => !file.EndsWith(".json"))
        )
            File.Copy(file, Path.Combine(targetFolder, Path.GetFileName(file)));
    }

    /// <summary>Characters and wallet, as the step "state" wrote them.</summary>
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
