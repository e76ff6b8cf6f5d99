namespace Tolva2.Stage;

/// <summary>
/// Long tests of the whole game, which are started as "--trial name:number". The number says how long the test is, for example
/// in matches, days or crashes. Each test returns an exit code.
/// </summary>
static class Trials
{
    static readonly Dictionary<string, Func<int, int>> Table = new()
    {
        ["accounts"] = AccountSyncTrial.Run,
        ["chests"] = CrashWhileOpeningChestTrial.Run,
        ["days"] = ProgressOverWeeksTrial.RunWithSimulatedMatches,
        ["damage"] = DamagedSaveTrial.Run,
        ["edges"] = CutOffElementsTrial.Run,
        ["extremes"] = ExtremeSettingsTrial.Run,
        ["kills"] = CrashWhileSavingTrial.Run,
        ["land"] = LandOverlapTrial.Run,
        ["lives"] = RepeatedCrashesTrial.Run,
        ["matches"] = ManyMatchesTrial.Run,
        ["memory"] = MemoryGrowthTrial.Run,
        ["nights"] = RandomPlayTrial.Run,
        ["powers"] = RandomPowersTrial.Run,
        ["prizes"] = CrashAfterMatchTrial.Run,
        ["respect"] = PowerBalanceTrial.Run,
        ["screens"] = ManyMatchesTrial.RunAtSeveralFrameRates,
        ["shop"] = CrashWhileBuyingTrial.Run,
        ["switches"] = ConfigSwitchesTrial.Run,
        ["treats"] = CrashWhileTakingPrizesTrial.Run,
        ["weeks"] = ProgressOverWeeksTrial.Run,
        ["year"] = ProgressOverYearTrial.Run,
    };

    /// <summary>Parts of trials that run in their own processes.</summary>
    static readonly Dictionary<string, Func<string, int>> ChildProcesses = new()
    {
        ["damaged"] = DamagedSaveTrial.RunAsChildProcess,
        ["extreme"] = ExtremeSettingsTrial.RunAsChildProcess,
        ["write"] = CrashWhileSavingTrial.SaveUntilKilled,
    };

    public static int Run(string nameAndNumber)
    {
        var words = nameAndNumber.Split(':', 2);
        if (words is [var name, var value])
        {
            if (ChildProcesses.TryGetValue(name, out var part))
                return part(value);
            if (Table.TryGetValue(name, out var run) && int.TryParse(value, out var number))
                return run(number);
        }
        Console.Error.WriteLine(
            $"There is no trial '{nameAndNumber}'. Write NAME:N with one of these names: {string.Join(", ", Table.Keys)}"
        );
        return 2;
    }
}
