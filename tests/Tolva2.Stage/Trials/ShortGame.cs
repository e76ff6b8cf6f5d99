using Tolva2.Boot;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Starts the game and plays a short match. A process can do this many times.</summary>
sealed class ShortGame : IDisposable
{
    const int MaxWaitFrames = 1200;
    const int FramesPerSecond = 60;
    const float FinalLandPercent = 30;

    readonly string _folder;

    /// <param name="folder">The saved state. The folder is deleted at the end.</param>
    public ShortGame(string folder, string configuration)
    {
        _folder = folder;
        Log.Written += CollectProblem;
        Clock.SetUtc(new(2026, 5, 6, 12, 0, 0, DateTimeKind.Utc));
        ZandorHalvex.Configuration = ConfigurationOverrides.MakeWithShippedFile(configuration);
        SaveFolder.Open(folder);
        GameScenes.LaunchGame();
        RunFramesUntil(IsOpen<HomeScreenView>);
        ReachedHomeScreen = IsOpen<HomeScreenView>();
        RunFrames(FramesPerSecond);
    }

    /// <summary>All warnings and errors that the game has logged.</summary>
    public List<LogEntry> LoggedProblems { get; } = [];

    /// <summary>Whether the home screen has opened. The game may have left it since, for example for the map.</summary>
    public bool ReachedHomeScreen { get; }

    /// <summary>Returns the path of the copy.</summary>
    public static string CopyToTemporaryFolder(string saveFolder)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-short").FullName;
        foreach (var file in Directory.GetFiles(saveFolder))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        return folder;
    }

    /// <summary>Plays a match. Returns whether it has ended and the screen after the match has opened.</summary>
    /// <param name="secondsOfPlay">How long the player gains land and kills bots before the match ends.</param>
    public static bool PlayMatch(int secondsOfPlay = 0)
    {
        var beginning = ScriptedPlayer.StartMatch();
        RunFramesUntil(() => beginning.IsCompleted);
        var match = ServiceController.Get<GameplayController>();
        RunFramesUntil(() => match.MainPlayer.IsAlive());
        for (var i = 0; i < secondsOfPlay && match.IsInGame; i++)
        {
            match.MainPlayer?.SetInvincible(true);
            Steps.KillNearestBot();
            Steps.Own(FinalLandPercent / 100 * (i + 1) / secondsOfPlay);
            RunFrames(FramesPerSecond);
        }
        match.FinishGame(FinalLandPercent, win: false, victoryPlayer: null);
        RunFramesUntil(IsOpen<AbstractLevelEndScreenView>);
        return IsOpen<AbstractLevelEndScreenView>();
    }

    public void Dispose()
    {
        GameLoop.Shutdown();
        EventBus.ResetAllEvents();
        FeatureManager.Reset();
        Preferences.Close();
        Log.Written -= CollectProblem;
        Directory.Delete(_folder, recursive: true);
    }

    void CollectProblem(LogEntry entry)
    {
        if (entry.Level != LogLevel.Info)
            LoggedProblems.Add(entry);
    }

    static void RunFrames(int frames)
    {
        for (var i = 0; i < frames; i++)
            GameLoop.RunFrame(1.0 / FramesPerSecond);
    }

    static void RunFramesUntil(Func<bool> condition)
    {
        for (var i = 0; i < MaxWaitFrames && !condition(); i++)
            GameLoop.RunFrame(1.0 / FramesPerSecond);
    }

    static bool IsOpen<T>() => ServiceController.TryGet<UIController>()?.CurrentScreen is T;
}
