namespace Tolva2.Stage;

/// <summary>Photographs the whole game, in tall and wide windows and in several languages, and lays all of it out in one picture.</summary>
static class Sheet
{
    const string Start = "2026-05-04T12:00:00Z";

    /// <summary>Somebody who has come far, with something of everything.</summary>
    const string Past =
        "until HomeScreenView; conquer 4; games 40; restart; until HomeScreenView; day 3 brief; "
        + "test Currencies AddCoins 12000; test Currencies AddGems 900; "
        + "test CharacterPowers UnlockAllCharacters; test CharacterPowers AddCardsToAll 60; "
        + "test WeeklyMissions CompleteNextMission; wait 2; day 0; "
        + "test ForceEvents ActivateToEnableDisableEvents on; wait 1";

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
            if (languages is [])
                languages = ["English"];
            foreach (var language in languages)
                Visit(folder, language);
            return SheetLayout.TryDraw(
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

    static void Visit(string folder, string language)
    {
        var otherForms = Path.Combine(folder, "other-forms.json");
        File.WriteAllText(otherForms, OtherForms);
        var steps =
            $"until HomeScreenView; test General Language {language}; wait 1; tour {Path.Combine(folder, language)}";
        foreach (
            var forms in (string[][])
                [
                    [],
                    ["--config", otherForms],
                ]
        )
        {
            var save = Path.Combine(folder, "save");
            CopyFolder(Path.Combine(folder, "past"), save);
            Play(save, steps, ["--window", .. forms]);
            Directory.Delete(save, recursive: true);
        }
    }

    static void Play(string save, string steps, params string[] options) =>
        Runs.StartAgain(
            ["--save", save, "--clock", Start, "--fps", "20", "--do", steps, .. options],
            Console.Out
        );

    static void CopyFolder(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (var file in Directory.GetFiles(from))
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
    }
}
