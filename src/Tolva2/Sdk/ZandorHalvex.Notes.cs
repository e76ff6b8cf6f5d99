using System.Collections.Concurrent;

namespace Tolva2.Sdk;

/// <summary>Something that happened in the game, for statistics.</summary>
/// <param name="Providers">Whom it is meant for, where that is not everybody.</param>
public sealed record AnalyticsEvent(
    string Name,
    object? Properties = null,
    object? Context = null,
    string? Type = "custom",
    IReadOnlyList<ZandorHalvex.AnalyticsProvider>? Providers = null
);

/// <summary>How a match ended.</summary>
public sealed record GameFinishedParameters(
    string Level,
    bool Won,
    float Score,
    string EndReason,
    int PowerUpsUsed,
    int Revives,
    int RevivesByVideo,
    int GemsSpentOnRevives
);

/// <summary>Something that the player gained or paid.</summary>
public sealed record ItemTransactionParameters(
    string Item,
    string ItemType,
    double Units,
    string Transaction,
    string Placement,
    string? PlacementId,
    double Balance
);

/// <summary>Statistics and crash notes, all of them in a file beside the saved state.</summary>
[UnusedInGame(nameof(EventTracked), Reason = "tests and trials listen")]
public static partial class ZandorHalvex
{
    /// <summary>Where statistics could go. None of them ever hears of it.</summary>
    public enum AnalyticsProvider
    {
        ZandorAnalytics = 0,
        ExternalAnalytics = 1,
        Adjust = 2,
    }

    static readonly ConcurrentDictionary<string, string> CrashData = new();
    static LocalLog? _localLog;

    public static event Action<AnalyticsEvent>? EventTracked;

    /// <summary>Counts the match: features, unlocks and first appearances go by that number.</summary>
    public static void OnGameStarted(string level, object context)
    {
        AnalyticsHelper.IncreaseGameCount();
        TrackEvent(new("game_started", new { level }, context, "game"));
    }

    public static void OnGameFinished(GameFinishedParameters match, object context) =>
        TrackEvent(new("game_finished", match, context, "game"));

    public static void OnItemTransaction(ItemTransactionParameters transaction) =>
        TrackEvent(new("item_transaction", transaction, Type: "item"));

    public static void OnGameInteractable() => TrackEvent(new("game_interactable", Type: "app"));

    public static void TrackCustomEvent(
        string name,
        object? properties = null,
        object? context = null,
        string? type = "custom",
        IReadOnlyList<AnalyticsProvider>? providers = null
    ) => TrackEvent(new(name, properties, context, type, providers));

    /// <summary>Keeps a value that every later crash note shows.</summary>
    public static void SetCrashReportingCustomData(string key, string? value) =>
        CrashData[key] = value ?? "null";

    public static void SetCrashReportingUserId(string id) =>
        SetCrashReportingCustomData("user", id);

    /// <summary>Leaves a trace of what the player did, to read after a crash.</summary>
    public static void LogCrashReportingMessage(string message) =>
        _localLog?.Write(new { time = Clock.UtcNow, message });

    /// <summary>They stay open to the very end: closing the game ends a match, too.</summary>
    static void OpenLocalLog(string folder)
    {
        CloseLocalLog();
        _localLog = new(folder);
        Log.Written += LogErrorLocally;
        App.Paused += LogPauseLocally;
    }

    static void CloseLocalLog()
    {
        Log.Written -= LogErrorLocally;
        App.Paused -= LogPauseLocally;
        _localLog?.Dispose();
        _localLog = null;
    }

    static void TrackEvent(AnalyticsEvent happened)
    {
        Safely.Run(
            () => _localLog?.Write(new { time = Clock.UtcNow, happened }),
            $"Noting {happened.Name}"
        );
        Safely.Raise(EventTracked, happened);
    }

    static void LogErrorLocally(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            _localLog?.Write(
                new
                {
                    time = Clock.UtcNow,
                    error = entry.Message,
                    exception = entry.Exception?.ToString(),
                    state = CrashData,
                }
            );
    }

    static void LogPauseLocally(bool isPaused)
    {
        SetCrashReportingCustomData("IsAppPaused", $"{isPaused}");
        LogCrashReportingMessage($"Set app pause {isPaused}");
    }
}
