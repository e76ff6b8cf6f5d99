using Newtonsoft.Json.Linq;

namespace Tolva2.Stage;

/// <summary>Turns each switch of the configuration over, one after another, and plays an evening and a match with it.</summary>
static class SwitchesTrial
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
        var switches = FindAllSwitches();
        var harmful = switches.Count(turned => !TryPlayWithSwitch(turned, steps));
        Console.WriteLine($"{switches.Count} switches, {harmful} of them did harm");
        return harmful == 0 ? 0 : 1;
    }

    static List<(string Config, string Field, bool IsOn)> FindAllSwitches()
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

    static bool TryPlayWithSwitch(
        (string Config, string Field, bool IsOn) changedSwitch,
        string steps
    )
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(
            file,
            new JObject
            {
                [changedSwitch.Config] = new JObject { [changedSwitch.Field] = changedSwitch.IsOn },
            }.ToString()
        );
        // Nobody comes home before that first match is over.
        if (changedSwitch.Config == nameof(SkipMainMenuConfig))
            steps = $"until GameScreenView; {MatchSteps}";
        var output = new StringWriter();
        var code = RunLauncher.RunInNewProcess(
            ["--fps", "30", "--config", file, "--do", steps],
            output
        );
        File.Delete(file);
        if (code != 0)
            Console.WriteLine(
                $"{changedSwitch.Config}.{changedSwitch.Field} {changedSwitch.IsOn}: {$"{output}".TrimEnd().Split('\n')[^1]}"
            );
        return code == 0;
    }
}
