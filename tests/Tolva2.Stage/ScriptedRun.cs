using System.Diagnostics;
using System.Globalization;
using Tolva2.Boot;
using Tolva2.Debugging;
using Tolva2.Reminders;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Starts the game, and runs its frames while a script plays.</summary>
sealed class ScriptedRun
{
    readonly RunOptions _options;
    readonly string[] _args;
    readonly string _saveFolder;
    readonly RunLog _log;

    public ScriptedRun(RunOptions options, string[] args)
    {
        _options = options;
        _args = args;
        _saveFolder = options.Save ?? Directory.CreateTempSubdirectory("tolva-stage").FullName;
        _log = new(options.LogFile, options.ExpectedErrors);
    }

    public static TimeSpan SaveFileLoadDuration { get; private set; }

    public int RunScript()
    {
        Dice.Seed((ulong)_options.SeedRange.First);
        Clock.SetUtc(_options.Start);
        ZandorHalvex.Configuration = ConfigurationOverrides.MakeWithShippedFile(
            _options.Config is { } config ? [config] : []
        );
        TolvaDebugger.IsDebuggerMenuAvailable = true;
        var beforeLoad = Stopwatch.GetTimestamp();
        SaveFolder.Open(_saveFolder);
        SaveFileLoadDuration = Stopwatch.GetElapsedTime(beforeLoad);
        var preloading = StartupPreloader.StartPreloading();
        FlightModeController.IsNetworkAvailable = static () => true;
        ExternalLinks.UriOpener = address =>
        {
            Log.Info($"The browser would open {address}");
            return Task.CompletedTask;
        };
        DesktopNotifications.Send = reminder =>
            Log.Info($"The desktop would show {reminder.Title}");
        var script = new Script(_options.Steps, _options.StepsDone, _options.ReadsStepsFromConsole);
        try
        {
            GameHost.StartScene(_options);
            preloading.Wait();
            var playing = script.Play();
            using var hitches = new HitchReporter(
                _options.HitchThresholdMilliseconds ?? double.MaxValue
            );
            while (!playing.IsCompleted && !App.IsQuitRequested)
                hitches.MeasureFrame(
                    () => GameHost.RunFrame(1.0 / _options.FramesPerSecond),
                    script.Step
                );
            // If the game was quit before the last step, the script never completes.
            if (playing.IsCompleted)
                playing.GetAwaiter().GetResult();
            if (_options.FinalStateFile is { } file)
                GameStateReport.Write(file);
        }
        catch (Exception e)
        {
            // An uncaught exception would abort the process and leave its temporary files behind.
            if (e is not StageException)
                Console.Error.WriteLine(e);
            return EndRun(e.Message);
        }
        var now = Clock.UtcNow;
        GameHost.ShutDown();
        if (script.IsRestartRequested && _log.FailureReason is null)
            return ContinueInNewProcess(script.StepsDone, now);
        return EndRun(_log.FailureReason);
    }

    /// <summary>Plays the remaining steps in a new process, with the same saved state.</summary>
    int ContinueInNewProcess(int stepsDone, DateTime now)
    {
        _log.Dispose();
        string[] changed = ["--save", "--clock", "--steps-done"];
        List<string> args = [];
        for (var i = 0; i < _args.Length; i++)
            if (changed.Contains(_args[i]))
                i++;
            else
                args.Add(_args[i]);
        var code = RunLauncher.RunInNewProcess(
            [
                .. args,
                "--save",
                _saveFolder,
                "--clock",
                now.ToString("O", CultureInfo.InvariantCulture),
                "--steps-done",
                stepsDone.ToString(CultureInfo.InvariantCulture),
            ],
            Console.Out
        );
        DeleteTemporarySave();
        return code;
    }

    int EndRun(string? failureReason)
    {
        _log.Dispose();
        DeleteTemporarySave();
        Console.WriteLine(failureReason ?? "ok");
        return failureReason is null ? 0 : 1;
    }

    void DeleteTemporarySave()
    {
        // Waits for the last write to the folder before deleting it.
        Preferences.Close();
        if (_options.Save is null && Directory.Exists(_saveFolder))
            Directory.Delete(_saveFolder, recursive: true);
    }
}

/// <summary>Thrown to end the run if something that the script asks for does not happen.</summary>
sealed class StageException(string message) : Exception(message);
