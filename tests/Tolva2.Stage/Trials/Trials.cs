namespace Tolva2.Stage;

/// <summary>Long trials that prove something about the whole, as "name:number". Each answers an exit code.</summary>
static class Trials
{
    static readonly Dictionary<string, Func<int, int>> Table = new()
    {
        ["accounts"] = AccountTrial.Run,
        ["chests"] = ChestTrial.Run,
        ["days"] = WeeksTrial.RunWithSimulatedMatches,
        ["damage"] = DamageTrial.Run,
        ["edges"] = EdgesTrial.Run,
        ["extremes"] = ExtremesTrial.Run,
        ["kills"] = KillTrial.Run,
        ["land"] = LandTrial.Run,
        ["lives"] = LivesTrial.Run,
        ["matches"] = MatchesTrial.Run,
        ["memory"] = MemoryTrial.Run,
        ["nights"] = NightsTrial.Run,
        ["powers"] = PowersTrial.Run,
        ["prizes"] = PrizeTrial.Run,
        ["respect"] = RespectTrial.Run,
        ["screens"] = MatchesTrial.RunAtFrameRates,
        ["shop"] = ShopTrial.Run,
        ["switches"] = SwitchesTrial.Run,
        ["treats"] = TreatTrial.Run,
        ["weeks"] = WeeksTrial.Run,
        ["year"] = YearTrial.Run,
    };

    /// <summary>What trials start in processes of their own.</summary>
    static readonly Dictionary<string, Func<string, int>> ChildProcesses = new()
    {
        ["damaged"] = DamageTrial.RunBatch,
        ["extreme"] = ExtremesTrial.RunBatch,
        ["write"] = KillTrial.SaveUntilKilled,
    };

    public static int Run(string trial)
    {
        var words = trial.Split(':', 2);
        if (words is [var name, var value])
        {
            if (ChildProcesses.TryGetValue(name, out var part))
                return part(value);
            if (Table.TryGetValue(name, out var run) && int.TryParse(value, out var number))
                return run(number);
        }
        Console.Error.WriteLine(
            $"There is no trial '{trial}', but {string.Join(", ", Table.Keys)}"
        );
        return 2;
    }
}
