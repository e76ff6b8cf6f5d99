namespace Tolva2.Stage;

/// <summary>
/// Long tests of the whole game, which are started as "--trial name:number". The number says how long the test is, for example
/// in matches, days or crashes. Each test returns an exit code.
/// </summary>
static class Trials
{
    static readonly Dictionary<string, Func<int, int>> TrialsByName = new()
    {
        ["matches"] = ManyMatchesTrial.Run,
        ["land-overlap"] = LandOverlapTrial.Run,
        ["random-powers"] = RandomPowersTrial.Run,
        ["frame-rates"] = ManyMatchesTrial.RunAtSeveralFrameRates,
        ["random-play"] = RandomPlayTrial.Run,
        ["config-switches"] = ConfigSwitchesTrial.Run,
        ["extreme-settings"] = ExtremeSettingsTrial.Run,
        ["memory"] = MemoryGrowthTrial.Run,
        ["cut-off-elements"] = CutOffElementsTrial.Run,
        ["account-sync"] = AccountSyncTrial.Run,
        ["damaged-saves"] = DamagedSaveTrial.Run,
        ["crash-while-saving"] = CrashWhileSavingTrial.Run,
        ["crash-while-playing"] = RepeatedCrashesTrial.Run,
        ["crash-after-match"] = CrashAfterMatchTrial.Run,
        ["crash-while-opening-chest"] = CrashWhileOpeningChestTrial.Run,
        ["crash-while-buying"] = CrashWhileBuyingTrial.Run,
        ["crash-while-taking-prizes"] = CrashWhileTakingPrizesTrial.Run,
        ["progress-over-weeks"] = ProgressOverWeeksTrial.Run,
        ["progress-over-days"] = ProgressOverWeeksTrial.RunWithSimulatedMatches,
        ["progress-over-year"] = ProgressOverYearTrial.Run,
        ["power-balance"] = PowerBalanceTrial.Run,
    };

    /// <summary>Parts of trials that run in their own processes.</summary>
    static readonly Dictionary<string, Func<string, int>> ChildProcesses = new()
    {
        ["damaged-saves-part"] = DamagedSaveTrial.RunAsChildProcess,
        ["extreme-settings-part"] = ExtremeSettingsTrial.RunAsChildProcess,
        ["save-until-killed"] = CrashWhileSavingTrial.SaveUntilKilled,
    };

    public static int RunTrial(string nameAndNumber)
    {
        var words = nameAndNumber.Split(':', 2);
        if (words is [var name, var value])
        {
            if (ChildProcesses.TryGetValue(name, out var part))
                return part(value);
            if (TrialsByName.TryGetValue(name, out var run) && int.TryParse(value, out var number))
                return run(number);
        }
        Console.Error.WriteLine(
            $"There is no trial '{nameAndNumber}'. Write NAME:N with one of these names: {string.Join(", ", TrialsByName.Keys)}"
        );
        return 2;
    }
}
