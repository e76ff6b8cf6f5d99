using System.Diagnostics;
using System.Globalization;
using Tolva2.Boot;
using Tolva2.Debugging;
using Tolva2.Reminders;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>One run: the game, the frames, and the script that plays in them.</summary>
sealed class Run
{
    readonly Options _options;
    readonly string[] _args;
    readonly string _save;
    readonly Journal _journal;

    public Run(Options options, string[] args)
    {
        _options = options;
        _args = args;
        _save = options.Save ?? Directory.CreateTempSubdirectory("tolva-stage").FullName;
        _journal = new(options.LogFile, options.Expected);
    }

    /// <summary>How long the saved state took.</summary>
    public static TimeSpan LoadTime { get; private set; }

    public int Play()
    {
        Dice.Seed((ulong)_options.Seeds.First);
        Clock.SetUtc(_options.Start);
        ZandorHalvex.Configuration = ConfigurationOverrides.MakeWithShippedFile(
            _options.Config is { } config ? [config] : []
        );
        TolvaDebugger.IsMenuAvailable = true;
        var beforeLoad = Stopwatch.GetTimestamp();
        SaveFolder.Open(_save);
        LoadTime = Stopwatch.GetElapsedTime(beforeLoad);
        var headStart = StartupPreloader.Begin();
        FlightModeController.IsNetworkAvailable = static () => true;
        ExternalLinks.UriOpener = address =>
        {
            Log.Info($"The browser would open {address}");
            return Task.CompletedTask;
        };
        DesktopNotifications.Send = reminder =>
            Log.Info($"The desktop would show {reminder.Title}");
        var script = new Script(_options.Steps, _options.StepsDone, _options.ByHand);
        try
        {
            Performance.Begin(_options);
            headStart.Wait();
            var playing = script.Play();
            using var hitches = new Hitches(_options.ToleratedFrame ?? double.MaxValue);
            while (!playing.IsCompleted && !App.IsQuitRequested)
                hitches.Watch(() => Performance.Frame(1.0 / _options.FramesPerSecond), script.Step);
            // Where the game was closed, the steps that were left stay undone.
            if (playing.IsCompleted)
                playing.GetAwaiter().GetResult();
            if (_options.StateFile is { } file)
                StateReport.Write(file);
        }
        catch (Exception e)
        {
            // Any other would abort the process, and its save would be left behind.
            if (e is not StageException)
                Console.Error.WriteLine(e);
            return End(e.Message);
        }
        var now = Clock.UtcNow;
        Performance.End();
        if (script.WantsRestart && _journal.Complaint is null)
            return GoOn(script.Done, now);
        return End(_journal.Complaint);
    }

    /// <summary>Lets a new process play the rest on the same save.</summary>
    int GoOn(int stepsDone, DateTime now)
    {
        _journal.Dispose();
        string[] changed = ["--save", "--clock", "--steps-done"];
        List<string> args = [];
        for (var i = 0; i < _args.Length; i++)
            if (changed.Contains(_args[i]))
                i++;
            else
                args.Add(_args[i]);
        var code = Runs.StartAgain(
            [
                .. args,
                "--save",
                _save,
                "--clock",
                now.ToString("O", CultureInfo.InvariantCulture),
                "--steps-done",
                stepsDone.ToString(CultureInfo.InvariantCulture),
            ],
            Console.Out
        );
        DeleteOwnSave();
        return code;
    }

    int End(string? complaint)
    {
        _journal.Dispose();
        DeleteOwnSave();
        Console.WriteLine(complaint ?? "ok");
        return complaint is null ? 0 : 1;
    }

    void DeleteOwnSave()
    {
        // The last write may still be on its way.
        Preferences.Close();
        if (_options.Save is null && Directory.Exists(_save))
            Directory.Delete(_save, recursive: true);
    }
}

/// <summary>Something that the script asked for did not happen.</summary>
sealed class StageException(string message) : Exception(message);
