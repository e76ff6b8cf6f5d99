namespace Tolva2.Stage;

/// <summary>Puts screenshots of all views into one picture, in a tall and a wide window and in several languages.</summary>
static class ScreenshotSheet
{
    public static int SavePng(string file, string[] languages)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-sheet").FullName;
        try
        {
            var player = new LateGamePlayer(folder);
            if (languages is [])
                languages = ["English"];
            foreach (var language in languages)
                SaveScreenshots(player, Path.Combine(folder, language), language);
            return ScreenshotSheetLayout.TrySavePng(
                [.. languages.Select(language => Path.Combine(folder, language))],
                file
            )
                ? 0
                : 1;
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    static void SaveScreenshots(LateGamePlayer player, string folder, string language)
    {
        var steps =
            $"until HomeScreenView; debug General Language {language}; wait 1; screenshot-views {folder}";
        foreach (var useAlternativeConfig in (bool[])[false, true])
            player.PlayFromSave(steps, useAlternativeConfig, "--window");
    }
}
