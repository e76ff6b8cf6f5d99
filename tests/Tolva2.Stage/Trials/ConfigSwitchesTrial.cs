using Newtonsoft.Json.Linq;

namespace Tolva2.Stage;

/// <summary>Turns each switch of the configuration over, one after another, and plays an evening and a match with it.</summary>
static class ConfigSwitchesTrial
{
    /// <summary>Enough matches for all that comes later.</summary>
    const int MatchesBefore = 16;

    const string MatchSteps = "autopilot on; until LevelEndScreenView 900";

    /// <param name="matches">Played in the evening, with everything that can be done between them.</param>
    public static int Run(int matches)
    {
        // Whatever comes first: home, a match that begins by itself, or another map.
        var steps =
            $"wait 6; games {MatchesBefore}; test Currencies AddCoins 5000; "
            + $"day {matches} breaks brief; begin; {MatchSteps}";
        var switches = GetFlippedSwitches();
        var harmful = switches.Count(turned => !TryPlayWithFlippedSwitch(turned, steps));
        Console.WriteLine($"{switches.Count} switches, {harmful} of them did harm");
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
        // Nobody comes home before that first match is over.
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
