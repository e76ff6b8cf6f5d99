using Newtonsoft.Json.Linq;

namespace Tolva2.Stage;

/// <summary>Flips each switch of the configuration, one at a time, and plays a day and a match with it.</summary>
static class ConfigSwitchesTrial
{
    /// <summary>How many matches the player has played before. This is enough to unlock all features.</summary>
    const int MatchesBefore = 16;

    const string MatchSteps = "autopilot on; until LevelEndScreenView 900";

    /// <param name="matches">Number of simulated matches on that day, with everything that a player does in between.</param>
    public static int Run(int matches)
    {
        // This does not wait for the home screen, because some switches start the game with a match or another map.
        var steps =
            $"wait 6; match-count {MatchesBefore}; debug Currencies AddCoins 5000; "
            + $"day {matches} waits brief; start-match; {MatchSteps}";
        var switches = GetFlippedSwitches();
        var harmful = switches.Count(flipped => !TryPlayWithFlippedSwitch(flipped, steps));
        Console.WriteLine($"{switches.Count} switches, {harmful} caused problems");
        return harmful == 0 ? 0 : 1;
    }

    static List<(string Config, string Field, bool IsOn)> GetFlippedSwitches()
    {
        var shipped = new FeatureConfiguration();
        shipped.InitializeAllFeatures();
        return
        [
            .. from feature in shipped.All
            let config = feature.Settings
            from field in ConfigValueReader.GetFields(config.GetType())
            where field.PropertyType == typeof(bool)
            let isOn = (bool)field.ValueProvider!.GetValue(config)!
            select (config.GetType().Name, field.PropertyName!, !isOn),
        ];
    }

    static bool TryPlayWithFlippedSwitch(
        (string Config, string Field, bool IsOn) flippedSwitch,
        string steps
    )
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(
            file,
            new JObject
            {
                [flippedSwitch.Config] = new JObject { [flippedSwitch.Field] = flippedSwitch.IsOn },
            }.ToString()
        );
        // This switch starts the game with a match, so the home screen opens only afterwards.
        if (flippedSwitch.Config == nameof(SkipMainMenuConfig))
            steps = $"until GameScreenView; {MatchSteps}";
        var output = new StringWriter();
        var code = RunLauncher.RunInNewProcess(
            ["--fps", "30", "--config", file, "--do", steps],
            output
        );
        File.Delete(file);
        if (code != 0)
            Console.WriteLine(
                $"{flippedSwitch.Config}.{flippedSwitch.Field} {flippedSwitch.IsOn}: {$"{output}".TrimEnd().Split('\n')[^1]}"
            );
        return code == 0;
    }
}
