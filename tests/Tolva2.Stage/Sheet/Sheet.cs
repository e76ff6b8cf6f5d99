namespace Tolva2.Stage;

/// <summary>Photographs the whole game, in tall and wide windows and in several languages, and lays all of it out in one picture.</summary>
static class Sheet
{
    const string Clock = "2026-05-04T12:00:00Z";

    /// <summary>A Sunday, when the ladder stands; the week before has all other events.</summary>
    static readonly (int Width, int Height)[] Windows = [(720, 1280), (1280, 720)];

    /// <summary>Somebody who has come far, with something of everything.</summary>
    const string Past =
        "until HomeScreenView; conquer 4; games 40; restart; until HomeScreenView; day 3 brief; "
        + "test Currencies AddCoins 12000; test Currencies AddGems 900; "
        + "test CharacterPowers UnlockAllCharacters; test CharacterPowers AddCardsToAll 60; "
        + "test WeeklyMissions CompleteNextMission; wait 2; day 0; test ForceEvents ActivateToEnableDisableEvents on; wait 1";

    /// <summary>What the game has in two forms, the first tour shows as shipped and the second one otherwise.</summary>
    const string OtherForms = """
        {
          "JourneyConfig": { "IsEnabled": true },
          "CharacterPowersConfig": { "IsEnabled": false },
          "DynamicSpecialOfferConfig": { "IsEnabled": false },
          "ReskinnedUIConfig": { "IsEnabled": true, "IsRevive": true }
        }
        """;

    public static int Make(string file, string[] languages)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-sheet").FullName;
        try
        {
            var past = Path.Combine(folder, "past");
            Play(past, Past);
            List<string> rows = [];
            foreach (var language in languages is [] ? ["English"] : languages)
            foreach (var (width, height) in Windows)
            {
                var pictures = Path.Combine(folder, $"{language} {width} x {height}");
                Console.WriteLine(Path.GetFileName(pictures));
                Visit(folder, pictures, language, $"{width}x{height}");
                rows.Add(pictures);
            }
            SheetLayout.Draw(rows, file);
            return 0;
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    static void Visit(string folder, string pictures, string language, string window)
    {
        var otherForms = Path.Combine(folder, "other-forms.json");
        File.WriteAllText(otherForms, OtherForms);
        var steps =
            $"until HomeScreenView; test General Language {language}; wait 1; tour {pictures}";
        foreach (var forms in (string[][])[[], ["--config", otherForms]])
        {
            var save = Path.Combine(folder, "save");
            CopyFolder(Path.Combine(folder, "past"), save);
            Play(save, steps, ["--window", window, .. forms]);
            Directory.Delete(save, recursive: true);
        }
    }

    static void Play(string save, string steps, params string[] options) =>
        Runs.StartAgain(
            ["--save", save, "--clock", Clock, "--fps", "30", "--do", steps, .. options],
            Console.Out
        );

    static void CopyFolder(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (var file in Directory.GetFiles(from))
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
    }
}
