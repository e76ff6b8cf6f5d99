using System.Globalization;
using Tolva2.Boot;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>One start of the game, and a short match, after one damage to a copy of the saved state.</summary>
sealed class DamagedStart : IDisposable
{
    const int MostFrames = 1200;
    const int FramesAtHome = 60;
    const double Frame = 1 / 60.0;
    const float ShareOfMatch = 30;

    /// <summary>What grows with each evening, and is missed most.</summary>
    static readonly string[] Treasures =
    [
        "Currency.CO",
        "Currency.GE",
        "ZandorHalvex_GameCount",
        "Zandor_Statistics_BestScore",
        "Zandor_WorldV3_TotalCountriesConqueredCount",
    ];

    readonly string _folder = Directory.CreateTempSubdirectory("tolva-damaged").FullName;
    readonly List<LogEntry> _complaints = [];

    public DamagedStart(string original, Random random)
    {
        foreach (var file in Directory.GetFiles(original))
            File.Copy(file, Path.Combine(_folder, Path.GetFileName(file)));
        Preferences.Open(_folder);
        var before = CountTreasures();
        Damage = new(_folder, random);
        Log.Written += Note;
        Begin();
        Complaint = Judge(before) ?? Play();
    }

    public Damage Damage { get; }

    /// <summary>What went wrong, if anything did.</summary>
    public string? Complaint { get; }

    static bool IsAtHome => IsOpen<HomeScreenView>();

    public void Dispose()
    {
        GameLoop.Shutdown();
        EventBus.ResetAllEvents();
        FeatureManager.Reset();
        Preferences.Close();
        Log.Written -= Note;
        Directory.Delete(_folder, recursive: true);
    }

    void Note(LogEntry entry)
    {
        if (entry.Level != LogLevel.Info)
            _complaints.Add(entry);
    }

    void Begin()
    {
        Clock.SetUtc(new(2026, 5, 6, 12, 0, 0, DateTimeKind.Utc));
        ZandorHalvex.Configuration = RemoteConfiguration.Shipped(
            Path.Combine(_folder, Damage.Configuration)
        );
        SaveFolder.Open(_folder);
        GameScenes.Begin();
        RunUntil(() => IsAtHome);
        for (var i = 0; i < FramesAtHome; i++)
            GameLoop.Frame(Frame);
    }

    string? Judge(Dictionary<string, double> before)
    {
        if (!IsAtHome)
            return $"The game does not come home. {_complaints.FirstOrDefault().Message}";
        if (Damage.MustBeTold && _complaints.Count == 0)
            return "The game does not say what it lost";
        if (Damage.IsAllLost)
            return FindAccident();
        var after = CountTreasures();
        return
            Treasures.FirstOrDefault(key => key != Damage.Key && after[key] < before[key])
                is { } lost
            ? $"{lost} fell from {before[lost]} to {after[lost]}"
            : FindAccident();
    }

    /// <summary>What was read must also do for a match.</summary>
    string? Play()
    {
        ServiceController.Get<HomeController>()!.Play();
        var match = ServiceController.Get<GameplayController>()!;
        RunUntil(() => match.MainPlayer.IsAlive());
        match.FinishGame(ShareOfMatch, win: false, victoryPlayer: null);
        RunUntil(IsOpen<LevelEndScreenView>);
        return IsOpen<LevelEndScreenView>() ? FindAccident() : "The next match does not end";
    }

    /// <summary>Damage is told in words of its own; a failure that somebody had to catch was not thought of.</summary>
    string? FindAccident() =>
        _complaints
            .Where(entry => entry.Message.EndsWith("failed"))
            .Select(entry => $"{entry.Message}: {entry.Exception}")
            .FirstOrDefault();

    static void RunUntil(Func<bool> isOver)
    {
        for (var i = 0; i < MostFrames && !isOver(); i++)
            GameLoop.Frame(Frame);
    }

    static bool IsOpen<T>() => ServiceController.TryGet<UIController>()?.CurrentScreen is T;

    static Dictionary<string, double> CountTreasures() => Treasures.ToDictionary(key => key, Count);

    static double Count(string key) =>
        double.TryParse(Preferences.GetText(key), CultureInfo.InvariantCulture, out var number)
            ? number
            : Preferences.GetInt(key) + Preferences.GetFloat(key);
}
