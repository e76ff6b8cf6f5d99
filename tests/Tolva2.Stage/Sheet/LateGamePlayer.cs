namespace Tolva2.Stage;

/// <summary>Saved state of an advanced player who owns some of everything, for tests of the whole game.</summary>
sealed class LateGamePlayer
{
    const string StartTime = "2026-05-04T12:00:00Z";

    const string StartSteps =
        "until HomeScreenView; conquer 4; match-count 40; restart; until HomeScreenView; day 3 brief; "
        + "debug Currencies AddCoins 12000; debug Currencies AddGems 900; "
        + "debug CharacterPowers UnlockAllCharacters; debug CharacterPowers AddCardsToAll 60; "
        + "debug WeeklyMissions CompleteNextMission; wait 2; day 0; "
        + "debug ForceEvents ActivateToEnableDisableEvents on; wait 1";

    /// <summary>Shows the other version of features that exist in two, such as the journey instead of the map.</summary>
    const string AlternativeConfig = """
        {
          "JourneyConfig": { "IsEnabled": true },
          "CharacterPowersConfig": { "IsEnabled": false },
          "DynamicSpecialOfferConfig": { "IsEnabled": false },
          "ReskinnedUIConfig": { "IsEnabled": true, "IsRevive": true }
        }
        """;

    readonly string _folder;
    readonly string _startSave;
    readonly string _alternativeConfigFile;

    public LateGamePlayer(string folder)
    {
        _folder = folder;
        _startSave = Path.Combine(folder, "past");
        _alternativeConfigFile = Path.Combine(folder, "other-forms.json");
        File.WriteAllText(_alternativeConfigFile, AlternativeConfig);
        Play(_startSave, StartSteps);
    }

    /// <summary>Runs the steps with a copy of the saved state, and returns the exit code.</summary>
    public int PlayFromSave(
        string scriptSteps,
        bool useAlternativeConfig,
        params string[] commandLineOptions
    )
    {
        var save = Path.Combine(_folder, Path.GetRandomFileName());
        PlayerSave.Copy(_startSave, save);
        var code = Play(
            save,
            scriptSteps,
            useAlternativeConfig
                ? [.. commandLineOptions, "--config", _alternativeConfigFile]
                : commandLineOptions
        );
        Directory.Delete(save, recursive: true);
        return code;
    }

    static int Play(string save, string steps, params string[] options) =>
        RunLauncher.RunInNewProcess(
            ["--save", save, "--clock", StartTime, "--fps", "20", "--do", steps, .. options],
            Console.Out
        );
}
